/*
 * Asks for a confirmation that names the organisation behind the server, and resolves to whether
 * signing in may go on. The name is to stand in bold inside a translated sentence, so the text is
 * translated with a marker in its place and cut there.
 */
import type { AppInfo } from "~/api";
import { plainName } from "~/base/plain_name";
import { currentLanguageTag, translate } from "~/base/text";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import styles from "./anti_fraud_notice.module.css";

/** Before a password goes to a server other than ours, the user hears whose it is. */
export async function showAntiFraudNotice({ backendUrl, init }: AppInfo): Promise<boolean> {
  // The built-in server needs no notice and passes without a dialog.
  if (backendUrl === import.meta.env.VITE_BACKEND_URL) return true;
  // A character that doesn't occur in ordinary text: "A「\0」B" splits into "A「" and "」B".
  const place = "\0";
  const [before, after] = translate(
    "common.anti_fraud.content",
    "您在使用本软件的过程中：\n" +
      "1、访问的服务器由客户「{{orgName}}」提供；\n" +
      "2、请保持高度警惕，切勿轻信涉及证券、加密货币、基金、期货、博彩等不明来源及虚假活动请求，以免陷入诈骗陷阱；\n" +
      "3、{{appName}}是一个私有化内部办公平台，您的任何数据的存储、传输与处理都在客户提供的服务器上进行，{{appName}}公司不提供服务器，也不存储、传输和处理您的任何数据。",
    { variables: { orgName: place } },
  ).split(place);
  return showConfirmDialog({
    title: translate("common.anti_fraud.title", "温馨提醒"),
    content: (
      <div className={styles.notice}>
        {before}
        <strong>{plainName(init.orgNameI18n[currentLanguageTag()] || init.orgName)}</strong>
        {after}
      </div>
    ),
  });
}
