/*
 * Shows a button for each of the two unread badges in the store that is marked visible, with its
 * count. Both buttons emit the same jump action and differ in the place they pass. When neither
 * badge is visible, nothing is drawn.
 */
import { MsgJumpAction } from "~/actions/messages/msg_paging";
import { iconDoubleDown, iconDoubleUp } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { emit } from "~/store/store";
import styles from "./UnreadJumpButtons.module.css";

/** Float over the messages while unread ones lie above or below the screen, and lead there. */
export function UnreadJumpButtons({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.widgets.chat_content");
  const up = useStoreSelector((state) => state.uiMessagePage.unreadBadgeUp);
  const down = useStoreSelector((state) => state.uiMessagePage.unreadBadgeDown);
  // The jump goes behind the given place, not to it: `ChatContent` treats the upper badge's place
  // as the last one read, so for 40 the wanted message is the one after 40. A badge without a
  // place counts as 0.
  const jumpAfter = (chatSeqId = 0n) =>
    emit(new MsgJumpAction({ chatId, chatSeqId, afterTarget: true }));

  return (
    <>
      {up?.visible && (
        <button
          type="button"
          className={styles.up}
          onClick={() => jumpAfter(up.jumpToNextChatSeqId)}
        >
          <LmIcon icon={iconDoubleUp} size={12} />
          {t("unread_msg", "{{count}} 条未读消息", { count: up.unreadCount })}
        </button>
      )}
      {down?.visible && (
        <button
          type="button"
          className={styles.down}
          onClick={() => jumpAfter(down.jumpToNextChatSeqId)}
        >
          <LmIcon icon={iconDoubleDown} size={12} />
          {t("new_msg", "{{count}} 条新消息", { count: down.unreadCount })}
        </button>
      )}
    </>
  );
}
