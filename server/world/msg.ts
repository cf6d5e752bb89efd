/*
 * Defines a stored message and works out what a single member gets of it. The status and sequence
 * id in its base, the set of those who deleted it and the viewer's membership decide whether it is
 * listed, while counts of reads and reactions are derived from sets of user ids at each call. The
 * text helpers at the end serve the search for words and mentions.
 */
import type { MessageInitShape } from "@bufbuild/protobuf";
import * as dto from "~/dto";
import type { Chat, Membership } from "./chat";
import type { Member } from "./member";

/** A content by its kind: `{ case: "text", value: { content: "早" } }`. */
export type MsgBody = NonNullable<MessageInitShape<typeof dto.MsgContentSchema>["body"]>;

export interface ChatMsg {
  readonly id: string;
  readonly chat: Chat;
  readonly sender: Member;
  base: dto.MsgBase;
  content: dto.MsgContent;
  readonly reply?: dto.MsgPropReply;
  pin?: dto.MsgPropPin;
  /**
   * Missing until there is something to record; readsSeenBy then reports zero reads under the
   * version of the base.
   */
  reads?: { version: bigint; readonly userIds: Set<string> };
  reactions?: { version: bigint; readonly userIdsByEmoji: Map<string, Set<string>> };
  /** Those who deleted it for themselves. */
  deletedBy?: Set<string>;
}

/** The message as it looks to one member. */
export function msgSeenBy(msg: ChatMsg, viewer: Member): dto.Msg {
  // A read count goes along every time, reactions only once the message has a record of them.
  const { id, sender, base, content, reply, pin } = msg;
  return dto.make(dto.MsgSchema, {
    msgId: id,
    msgBase: base,
    // Its sender may want to write it anew.
    msgContent: isRecalled(msg) && sender !== viewer ? undefined : content,
    msgPropReply: reply,
    msgPropPin: pin,
    msgPropRead: readsSeenBy(msg, viewer),
    msgPropReaction: msg.reactions && reactionsSeenBy(msg, viewer),
  });
}

export function isRecalled({ base }: ChatMsg): boolean {
  return base.msgStatus === dto.MsgStatus.RECALLED;
}

/** What stays of a message for who can't see it, since others may quote it. */
export function msgHiddenFrom({ id, base, deletedBy }: ChatMsg, viewer: Member): dto.Msg {
  // The viewer's own deletion goes before any other reason. Only the id and the base are handed
  // out, with the status replaced and no content.
  const { DELETED, INVISIBLE } = dto.MsgStatus;
  const msgStatus = deletedBy?.has(viewer.id) ? DELETED : INVISIBLE;
  return dto.make(dto.MsgSchema, { msgId: id, msgBase: dto.change(base, { msgStatus }) });
}

/**
 * The total is the present number of members less one: in a chat of 5, 4 can have read it. It
 * shifts as members come and go.
 */
export function readsSeenBy({ chat, base, reads }: ChatMsg, viewer: Member): dto.MsgPropRead {
  return dto.make(dto.MsgPropReadSchema, {
    msgPropReadVersion: reads?.version ?? base.msgBaseVersion,
    userReadCount: BigInt(reads?.userIds.size ?? 0),
    userTotalCount: BigInt(chat.members.size - 1),
    isRead: reads?.userIds.has(viewer.id) ?? false,
  });
}

/**
 * Lists the users for each emoji and tells by isReaction whether the viewer is one of them.
 */
export function reactionsSeenBy({ base, reactions }: ChatMsg, viewer: Member) {
  return dto.make(dto.MsgPropReactionSchema, {
    msgPropReactionVersion: reactions?.version ?? base.msgBaseVersion,
    reactionList: [...(reactions?.userIdsByEmoji ?? [])].map(([emojiId, userIds]) => ({
      emojiId,
      userIdList: [...userIds],
      userTotalCount: BigInt(userIds.size),
      isReaction: userIds.has(viewer.id),
    })),
  });
}

/** Whether the message stands in the member's list of the chat. */
export function isVisible(msg: ChatMsg, { member, base: mine, info }: Membership): boolean {
  const { base, deletedBy } = msg;
  // Sequence ids below the member's minimum predate what he may read: with a minimum of 6,
  // messages 1 to 5 stay hidden.
  if (deletedBy?.has(member.id) || base.chatSeqId < info.chatAllowMinSeqId) return false;
  switch (base.msgStatus) {
    case dto.MsgStatus.INVISIBLE:
      return false;
    case dto.MsgStatus.VISIBLE_ADMIN:
    case dto.MsgStatus.VISIBLE_ADMIN_IN_MODAL:
      // Any role other than plain member will do, so the owner sees these as well.
      return mine.groupUserBase.groupRole !== dto.GroupRole.MEMBER;
    // Recalled messages land here too: they keep their place in the list, though msgSeenBy
    // withholds their content from all but the sender.
    default:
      return true;
  }
}

/**
 * Searches from the end, passing over what this member can't see, so two members of one chat may
 * get different messages. Undefined if nothing remains.
 */
export function latestMsg(membership: Membership): ChatMsg | undefined {
  // Requests to join stand on a page of their own.
  const isListed = ({ base }: ChatMsg) => base.msgStatus !== dto.MsgStatus.VISIBLE_ADMIN_IN_MODAL;
  return membership.chat.msgs.findLast((msg) => isListed(msg) && isVisible(msg, membership));
}

export function textOf({ body }: dto.MsgContent): dto.MsgText | undefined {
  if (body.case === "text") return body.value;
  return body.case === "groupAnnouncement" ? body.value.msgText : undefined;
}

/**
 * The marker for all counts for any user id, without a look at who is in the chat. Single users
 * count only through mentionUserList, not through the content.
 */
export function isMentioned(text: dto.MsgText | undefined, userId: string): boolean {
  if (!text) return false;
  return (
    text.mentionUserList.some((user) => user.userId === userId) ||
    text.content.includes("{{mention:all}}")
  );
}
