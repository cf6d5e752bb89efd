import * as dto from "../../src/dto";
import type { Chat, ChatMsg } from "./chat";
import type { Member } from "./member";
import type { World } from "./world";

export interface NewMsg {
  readonly content: dto.MsgContent;
  readonly msgIdClient?: string;
  readonly replyMsgId?: string;
}

/** Adds a message to a chat, and pushes it to all members, the sender's own devices included. */
export function postMsg(world: World, chat: Chat, sender: Member, draft: NewMsg): ChatMsg {
  const { msgIdClient = "", replyMsgId } = draft;
  const msg: ChatMsg = {
    id: world.newId(),
    chat,
    base: dto.make(dto.MsgBaseSchema, {
      msgBaseVersion: world.newVersion(),
      msgIdClient,
      msgType: msgTypeOf(draft.content),
      msgStatus: dto.MsgStatus.VISIBLE,
      msgCreatedAt: world.nowMs(),
      chatId: chat.id,
      chatSeqId: BigInt(chat.msgs.length + 1),
      senderId: sender.id,
      isCountUnread: true,
      isOnlineMsg: false,
    }),
    content: dto.change(draft.content, { msgContentVersion: world.newVersion() }),
    reply: replyMsgId
      ? dto.make(dto.MsgPropReplySchema, { msgPropReplyVersion: world.newVersion(), replyMsgId })
      : undefined,
  };
  chat.msgs.push(msg);
  world.msgs.set(msg.id, msg);
  for (const { member } of chat.members.values()) world.push(member, msgSeenBy(msg, member));
  return msg;
}

/** The message as it looks to one member. */
export function msgSeenBy(msg: ChatMsg, _viewer: Member): dto.Msg {
  return dto.make(dto.MsgSchema, {
    msgId: msg.id,
    msgBase: msg.base,
    msgContent: msg.content,
    msgPropReply: msg.reply,
  });
}

const bodyTypes = new Map(
  dto.MsgContentSchema.fields
    .filter((field) => field.oneof)
    .map((field) => [field.localName, field.number as dto.MsgType]),
);

/** The type that goes with a content: the number of the field that is filled. */
export function msgTypeOf(content: dto.MsgContent): dto.MsgType {
  return bodyTypes.get(content.body.case ?? "") ?? dto.MsgType.UNKNOWN_MSG;
}
