import * as dto from "~/dto";
import type { Chat } from "./chat";
import type { Member } from "./member";
import { type ChatMsg, isMentioned, type MsgBody, msgSeenBy, textOf } from "./msg";
import type { World } from "./world";

export interface NewMsg {
  readonly body: MsgBody;
  readonly msgIdClient?: string;
  readonly replyMsgId?: string;
  readonly isPin?: boolean;
  /** Who sees it, and where: everybody in the chat, unless it says something else. */
  readonly msgStatus?: dto.MsgStatus;
}

/** Adds a message to a chat, and pushes it to all members, the sender's own devices included. */
export function postMsg(world: World, chat: Chat, sender: Member, draft: NewMsg): ChatMsg {
  const { body, msgIdClient = "", replyMsgId, isPin, msgStatus = dto.MsgStatus.VISIBLE } = draft;
  const msgType = dto.msgTypeOf(body.case);
  const isCountUnread = isWritten(msgType);
  const msg: ChatMsg = {
    id: world.newId(),
    chat,
    sender,
    base: dto.make(dto.MsgBaseSchema, {
      msgBaseVersion: world.newVersion(),
      msgIdClient,
      msgType,
      msgStatus,
      msgCreatedAt: world.nowMs(),
      chatId: chat.id,
      chatSeqId: BigInt(chat.msgs.length + 1),
      senderId: sender.id,
      isCountUnread,
      isOnlineMsg: false,
    }),
    content: dto.make(dto.MsgContentSchema, { msgContentVersion: world.newVersion(), body }),
    reply: replyMsgId
      ? dto.make(dto.MsgPropReplySchema, { msgPropReplyVersion: world.newVersion(), replyMsgId })
      : undefined,
    pin: isPin ? pinBy(world, sender, true) : undefined,
  };
  chat.msgs.push(msg);
  world.msgs.set(msg.id, msg);
  if (msg.content.body.case === "rtcRoomCard") {
    world.rooms.get(msg.content.body.value.rtcRoomId)?.cards.push(msg);
  }
  if (msgType === dto.MsgType.GROUP_ANNOUNCEMENT) chat.announcements.push(msg);
  if (msgType === dto.MsgType.GROUP_MEMBER_JOIN_REQUEST) chat.joinRequest = msg;

  // Nobody has read or answered it yet, so it looks the same to everyone.
  const seen = msgSeenBy(msg, sender);
  const text = textOf(msg.content);
  for (const membership of chat.members.values()) {
    const { member, base, info } = membership;
    const isManager = base.groupUserBase.groupRole !== dto.GroupRole.MEMBER;
    // All others reach every phone, since they change the group, whether they show or not.
    if (msgStatus === dto.MsgStatus.VISIBLE_ADMIN_IN_MODAL && !isManager) continue;
    if (member === sender) {
      // Who writes has still not read what came before.
      if (membership.unreadCount === 0) membership.readSeqId = chat.msgs.length;
    } else if (isCountUnread) {
      membership.unreadCount++;
      if (isMentioned(text, member.id)) membership.mentionCount++;
    }
    world.push(member, seen, info.isMuteNotification);
  }
  return msg;
}

/** What members write themselves; all other messages report what happened. */
export function isWritten(type: dto.MsgType): boolean {
  return (
    (type >= dto.MsgType.TEXT && type <= dto.MsgType.CARD) || type === dto.MsgType.RTC_ROOM_CARD
  );
}

export function pinBy(world: World, member: Member, isPin: boolean): dto.MsgPropPin {
  return dto.make(dto.MsgPropPinSchema, {
    msgPropPinVersion: world.newVersion(),
    isPin,
    pinCreatedAt: world.nowMs(),
    userId: member.id,
  });
}
