/** Questions about a message. Of an absent one nothing is true. */
import * as dto from "~/dto";
import { msgTraitsOf } from "~/store/messages/msg_kinds";
import type { UiMsg, VamuxContext } from "~/store/records";

type Msg = UiMsg | undefined;

export function isMsgSentByMe(state: VamuxContext, msg: Msg): boolean {
  return msg?.msgBase?.senderId === state.profile.userId;
}

/** The server hasn't confirmed it yet. */
export function isMsgLocalOnly(msg: Msg): boolean {
  return msg !== undefined && msg.msgId === msg.msgBase?.msgIdClient;
}

export function isMsgRecalled(msg: Msg): boolean {
  return msg?.msgBase?.msgStatus === dto.MsgStatus.RECALLED;
}

export function isMsgDeleted(msg: Msg): boolean {
  return msg?.msgBase?.msgStatus === dto.MsgStatus.DELETED;
}

/** Where a message of mine is on its way. Those that the server has are neither. */
export function msgDelivery(msg: Msg) {
  const { msgStatus } = msg?.msgBase ?? {};
  return {
    isSending: msgStatus === dto.MsgStatus.SENDING,
    hasFailed: msgStatus === dto.MsgStatus.SENT_FAILED,
  };
}

export function msgIsSystemNotice(msg: Msg): boolean {
  return msg !== undefined && msgTraitsOf(msg).traits.isNotice === true;
}
