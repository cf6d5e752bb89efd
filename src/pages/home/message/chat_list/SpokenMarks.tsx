import type { ChatRowFacts } from "~/api/kept_home";
import { useTranslation } from "~/common/useTranslation";
import styles from "./SpokenMarks.module.css";

/** For screen readers: what the badge, the ribbons and the bell of a chat show. */
export function SpokenMarks({ chat }: { chat: ChatRowFacts }) {
  const { t } = useTranslation("home.message.widgets.chat_item");
  const marks = [
    chat.unreadCount > 0 && t("marks.unread", "{{count}} 条未读", { count: chat.unreadCount }),
    chat.isPinned && t("marks.pinned", "已置顶"),
    chat.isDealLater && t("marks.later", "待办"),
    chat.isMuted && t("marks.muted", "免打扰"),
  ].filter(Boolean);
  if (marks.length === 0) return null;
  return <span role="img" aria-label={marks.join(", ")} className={styles.marks} />;
}
