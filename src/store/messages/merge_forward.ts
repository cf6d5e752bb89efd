/** Several messages that were forwarded as one. */
import * as dto from "~/dto";
import { userBaseLocalizedName } from "~/store/entries/display_name";
import { getMsg, getUser } from "~/store/entries/lookup";
import { UiMsg, type VamuxContext } from "~/store/records";

type ForwardMsg = dto.MsgMergeForward_ForwardMsg;

/** One of them, to be drawn like any other. `chatId` tells whose names people go by. */
export function uiMsgFromForwardMsg(
  { msgId, msgBase, msgContent, msgReply }: ForwardMsg,
  chatId: string,
): UiMsg {
  return new UiMsg({
    msgId,
    msgBase: chatId ? dto.change(msgBase, { chatId }) : msgBase,
    msgContent,
    msgPropReply: msgReply.msgId
      ? dto.make(dto.MsgPropReplySchema, { replyMsgId: msgReply.msgId })
      : undefined,
  });
}

/** A forward goes to the server with ids alone. Until that has filled it in, the messages lie here. */
export function forwardMsgsKnown(
  state: VamuxContext,
  { forwardMsgList }: dto.MsgMergeForward,
): readonly ForwardMsg[] {
  return forwardMsgList.map((item) => {
    const known = dto.isSet(item, "msgBase") ? undefined : getMsg(state, item.msgId);
    if (!known) return item;
    const { msgBase, msgContent } = known;
    const senderName = userBaseLocalizedName(getUser(state, msgBase?.senderId)?.userBase);
    return dto.change(item, { msgBase, msgContent, senderName });
  });
}

/** They stand in the order of their chat. */
export function mergeForwardMsgCompare(a: ForwardMsg, b: ForwardMsg): number {
  const [first, second] = [a.msgBase.chatSeqId, b.msgBase.chatSeqId];
  if (first && second && first !== second) return first < second ? -1 : 1;
  return a.msgId < b.msgId ? -1 : Number(a.msgId > b.msgId);
}
