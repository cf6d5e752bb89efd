/*
 * Shows a hint above the reasons of a complaint, with a button inside the sentence that opens the
 * contact page in a web view.
 */
import { contactUrl } from "~/base/website";
import { MarkupText } from "~/common/markup/MarkupText";
import { useTranslation } from "~/common/useTranslation";
import { openWebView } from "~/widgets/lm_webview/open_web_view";
import styles from "./ComplainAntiFraudHint.module.css";

/** Who reads a complaint, and who reads one about the organisation itself. */
export function ComplainAntiFraudHint() {
  const { t } = useTranslation("pages.chat.chat_more.chat_complain.widgets.anti_fraud");
  // The contact variable puts a button mark into the translated sentence. Its 0 is the place of
  // the contact in the buttons array below.
  const hint = t(
    "hint",
    "您的投诉将由本企业或组织的管理员进行查看和处理，不会提交至{{appName}}官方。若您想投诉本企业或组织，请点击 {{contact}}",
    { variables: { contact: "{{button:0}}" } },
  );
  const contact = {
    text: t("hint.button", "联系{{appName}}"),
    onTap: () => openWebView(contactUrl("report")),
  };
  return <MarkupText markup={hint} buttons={[contact]} className={styles.hint} />;
}
