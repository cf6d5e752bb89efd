import { MsgResendAction } from "~/actions/messages/msg_send";
import { nav } from "~/base/nav";
import { IconButton } from "~/common/IconButton";
import { iconExclamationCircle } from "~/common/icons";
import { LoadingIcon } from "~/common/LoadingIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { emit } from "~/store/store";
import styles from "./MsgDeliveryStatus.module.css";
import type { MessageRowVm } from "./message_row_vm";

/** Beside my own message: whether it is on its way, has failed, or was read. */
export function MsgDeliveryStatus({ row }: { row: MessageRowVm }) {
  const { t } = useTranslation("main.pages.MessagePage.ChatPanel.Content.MsgItem");
  const { msgId, msgBase } = row.msg;
  return (
    <div className={row.isSentByMe ? styles.mine : styles.status}>
      {msgBase?.msgStatus === dto.MsgStatus.SENDING ? (
        <LoadingIcon size={18} />
      ) : msgBase?.msgStatus === dto.MsgStatus.SENT_FAILED ? (
        <IconButton
          className={styles.failed}
          icon={iconExclamationCircle}
          size={scaledFontSize(18)}
          label={t("resend", "重新发送")}
          onTap={() => emit(new MsgResendAction({ msgId }))}
        />
      ) : (
        row.isSentByMe && !row.isChatWithMyself && <ReadLabel row={row} />
      )}
    </div>
  );
}

function ReadLabel({ row: { msg, isPrivate, isGroup } }: { row: MessageRowVm }) {
  const { t } = useTranslation("main.pages.MessagePage.ChatPanel.Content.MsgItem");
  if (!msg.msgPropRead || !(isPrivate || isGroup)) return null;
  const { msgId, msgBase } = msg;
  const count = Number(msg.msgPropRead.userReadCount);
  const text = () => {
    if (isPrivate && count > 0) return t("read_format.private", "已读");
    if (isPrivate) return t("unread_format.private", "未读");
    if (count > 9) return t("read_format.group_more", "多人已读");
    if (count > 0) return t("read_format.group", "{{count}} 人已读", { count });
    return t("unread_format.group", "未读");
  };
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
