/*
 * Shows one of two things beside the bubble. As long as the status counts as unsent, it is the
 * sending mark, which can emit a resend; after that, it is a label telling whether others have
 * read the message, for my own messages only and not in a chat with myself.
 */
import { MsgResendAction } from "~/actions/messages/msg_send";
import { nav } from "~/base/nav";
import { useTranslation } from "~/common/useTranslation";
import { emit } from "~/store/store";
import { isUnsent, MsgSendingMark } from "~/widgets/msg_row/MsgSendingMark";
import styles from "./MsgDeliveryStatus.module.css";
import type { MessageRowVm } from "./message_row_vm";

/** Beside my own message: whether it is on its way, has failed, or was read. */
export function MsgDeliveryStatus({ row }: { row: MessageRowVm }) {
  const { msgId, msgBase } = row.msg;
  return (
    <div className={row.isSentByMe ? styles.mine : styles.status}>
      {isUnsent(msgBase?.msgStatus) ? (
        <MsgSendingMark
          status={msgBase?.msgStatus}
          onResend={() => emit(new MsgResendAction({ msgId }))}
        />
      ) : (
        row.isSentByMe && !row.isChatWithMyself && <ReadLabel row={row} />
      )}
    </div>
  );
}

function ReadLabel({ row: { msg, isPrivate, isGroup } }: { row: MessageRowVm }) {
  const { t } = useTranslation("main.pages.MessagePage.ChatPanel.Content.MsgItem");
  // Without read data from the message there is nothing to tell, not even that it is unread.
  if (!msg.msgPropRead || !(isPrivate || isGroup)) return null;
  const { msgId, msgBase } = msg;
  const count = Number(msg.msgPropRead.userReadCount);
  // The order matters, as the first match wins. In a group 12 readers give the text for many, 9
  // give "9 人已读" and 0 gives unread; in a private chat any count above 0 is simply read.
  const text = () => {
    if (isPrivate && count > 0) return t("read_format.private", "已读");
    if (isPrivate) return t("unread_format.private", "未读");
    if (count > 9) return t("read_format.group_more", "多人已读");
    if (count > 0) return t("read_format.group", "{{count}} 人已读", { count });
    return t("unread_format.group", "未读");
  };
  // Tapping it opens the page of readers, also while nobody has read the message.
  return (
    <button
      type="button"
      className={count > 0 ? styles.read : styles.unread}
      onClick={() => nav.push("/chat/message/readUser", { chatId: msgBase?.chatId ?? "", msgId })}
    >
      {text()}
    </button>
  );
}
