import * as dto from "~/dto";
import { type Member, userSeenBy } from "./member";
import { type ChatMsg, isRecalled, isVisible, latestMsg, msgSeenBy } from "./msg";

export interface Chat {
  readonly id: string;
  base: dto.ChatBase;
  info: dto.ChatInfo;
  /** By user id. */
  readonly members: Map<string, Membership>;
  /** All messages in order: the one with the sequence id n is entry n - 1. */
  readonly msgs: ChatMsg[];
  /** Those among them that were sent as announcements. */
  readonly announcements: ChatMsg[];
  /** The latest one. */
  joinRequest?: ChatMsg;
}

/** A member's own side of a chat. */
export interface Membership {
  readonly chat: Chat;
  readonly member: Member;
  base: dto.ChatUserBase;
  info: dto.ChatUserInfo;
  draft?: dto.ChatDraft;
  /** The sequence id of the last message read. */
  readSeqId: number;
  unreadCount: number;
  mentionCount: number;
}

export function isPrivate({ base }: Chat): boolean {
  return base.chatType === dto.ChatType.PRIVATE;
}

export function membersOf({ members }: Chat): Member[] {
  return Array.from(members.values(), ({ member }) => member);
}

/** The other one of a private chat; the member himself when he keeps it alone. */
export function peerOf({ chat, member }: Membership): Member {
  return membersOf(chat).find((other) => other !== member) ?? member;
}

/** The chat as one of its members sees it. */
export function chatSeenBy(membership: Membership): dto.Chat {
  const { chat, member, base, info, draft } = membership;
  const latest = latestMsg(membership);
  const { joinRequest } = chat;
  const announcement = chat.announcements.findLast(
    (msg) => !isRecalled(msg) && isVisible(msg, membership),
  );
  return dto.make(dto.ChatSchema, {
    chatId: chat.id,
    chatBase: chat.base,
    chatInfo: chat.info,
    chatUserBase: base,
    chatUserInfo: info,
    chatUnread: unreadOf(membership),
    chatDraft: draft,
    chatLatestMsg: latest && {
      msg: msgSeenBy(latest, member),
      sender: userSeenBy(latest.sender, member, [chat.id]),
    },
    private: isPrivate(chat) ? { user: userSeenBy(peerOf(membership), member) } : undefined,
    group: isPrivate(chat)
      ? undefined
      : {
          ...groupSummary(chat),
          groupLatestAnnouncement: announcement && msgSeenBy(announcement, member),
          groupLatestJoinRequest:
            joinRequest && isVisible(joinRequest, membership)
              ? msgSeenBy(joinRequest, member)
              : undefined,
        },
  });
}

/** What those see of a group who are no members. */
export function groupFromOutside(chat: Chat): dto.Chat {
  const { id: chatId, base: chatBase, info: chatInfo } = chat;
  return dto.make(dto.ChatSchema, { chatId, chatBase, chatInfo, group: groupSummary(chat) });
}

function groupSummary({ members }: Chat) {
  const names = [];
  for (const { member } of members.values()) {
    if (names.push(member.base.userName) === 5) break;
  }
  return { groupNameDefault: names.join("、"), groupMemberCount: BigInt(members.size) };
}

export function unreadOf({ readSeqId, unreadCount, mentionCount }: Membership): dto.ChatUnread {
  return dto.make(dto.ChatUnreadSchema, {
    chatReadSeqId: BigInt(readSeqId),
    chatUnreadCount: BigInt(unreadCount),
    chatUnreadMentionCount: BigInt(mentionCount),
  });
}

/** The sums over all chats; folded ones don't count. */
export function totalUnreadOf(member: Member): dto.ChatTotalUnread {
  const loud = { unread: 0, mentions: 0 };
  const muted = { unread: 0, mentions: 0 };
  for (const { info, unreadCount, mentionCount } of member.chats.values()) {
    if (info.isMinimize) continue;
    const sums = info.isMuteNotification ? muted : loud;
    sums.unread += unreadCount;
    sums.mentions += mentionCount;
  }
  return dto.make(dto.ChatTotalUnreadSchema, {
    chatTotalUnreadCount: BigInt(loud.unread),
    chatTotalUnreadMentionCount: BigInt(loud.mentions),
    chatTotalUnreadMuteCount: BigInt(muted.unread),
    chatTotalUnreadMentionMuteCount: BigInt(muted.mentions),
  });
}
