import { useTranslation } from "~/common/useTranslation";
import styles from "./RecalledText.module.css";

/** Stands where a message was that its sender has taken back. */
export function RecalledText() {
  const { t } = useTranslation("pages.chat.widgets.chat_content_message_content");
  return <span className={styles.recalled}>{t("recalled", "撤回了一条消息")}</span>;
}
