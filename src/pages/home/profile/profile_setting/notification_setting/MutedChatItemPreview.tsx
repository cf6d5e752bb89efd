/*
 * Draws a sample row of the chat list for one of two ways to mark unread messages. With redDot the
 * badge becomes a dot.
 */
import { useTranslation } from "~/common/useTranslation";
import { CountBadge } from "~/widgets/badge/CountBadge";
import styles from "./previews.module.css";

/** A muted chat with unread messages, as the chat list would show it. */
export function MutedChatItemPreview({ redDot = false }: { redDot?: boolean }) {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.notice_setting.widgets.block_chat_item",
  );
  // A dot tells no number, so the count then moves into the text, as "[7条]" before the message.
  return (
    <span className={styles.chat}>
      <span className={styles.avatar}>
        <CountBadge count={7} muted dot={redDot} onCorner />
      </span>
      <span className={styles.texts}>
        <span className={styles.name}>{t("muted_chat_unread_badger.name", "公告群")}</span>
        <span className={styles.msg}>
          {redDot && `${t("muted_chat_unread_badger.msg.count", "[7条]")} `}
          {t("muted_chat_unread_badger.msg", "林可溪: 请查收")}
        </span>
      </span>
    </span>
  );
}
