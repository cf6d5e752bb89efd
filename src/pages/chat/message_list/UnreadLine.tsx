import { useTranslation } from "~/common/useTranslation";
import styles from "./UnreadLine.module.css";

/** Stands above the messages that were new when the chat was opened. */
export function UnreadLine() {
  const { t } = useTranslation("pages.chat.widgets.chat_content");
  return <p className={styles.line}>{t("unread_line", "以下是新消息")}</p>;
}
