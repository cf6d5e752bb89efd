/** Questions about a message. Of an absent one nothing is true. */
import * as dto from "~/dto";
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

export function isImageMsg(msg: Msg): boolean {
  return msg?.msgBase?.msgType === dto.MsgType.IMAGE;
}

export function isStickerMsg(msg: Msg): boolean {
  return msg?.msgBase?.msgType === dto.MsgType.STICKER;
}

const { MsgType } = dto;
const systemNotices: ReadonlySet<dto.MsgType | undefined> = new Set([
  MsgType.CHAT_UPDATE_NOTIFY,
  MsgType.GROUP_CREATE_NOTIFY,
  MsgType.GROUP_MEMBER_JOIN,
  MsgType.GROUP_MEMBER_JOIN_REVOKE_NOTIFY,
  MsgType.GROUP_MEMBER_QUIT,
  MsgType.GROUP_MANAGER_UPDATE_NOTIFY,
  MsgType.GROUP_TRANSFER_NOTIFY,
  MsgType.GROUP_MEMBER_BAN_NOTIFY,
]);

/** It stands between the messages without a bubble, and can't be selected. */
export function msgIsSystemNotice(msg: Msg): boolean {
  return systemNotices.has(msg?.msgBase?.msgType);
}
