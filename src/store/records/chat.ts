import type { List } from "immutable";
import { optional, record } from "~/base/record";
import type * as dto from "~/dto";
import type { UiMsg } from "./msg";

/** A message's place in its chat. */
export class UiMsgListItem extends record("UiMsgListItem", {
  msgId: "",
  /** 0 when the message has none. */
  chatSeqIdClient: 0n,
  /** Milliseconds, 0 when unknown. */
  msgCreatedAt: 0n,
}) {
  static fromUiMsg(msg: UiMsg): UiMsgListItem {
    return new UiMsgListItem({
      msgId: msg.msgId,
      chatSeqIdClient: msg.chatSeqIdClient ?? 0n,
      msgCreatedAt: msg.msgBase?.msgCreatedAt ?? 0n,
    });
  }
}

/** Facts of a group that come without a version. */
export class UiChatGroup extends record("UiChatGroup", {
  /** Shown when the group has no name of its own. */
  groupNameDefault: optional<string>(),
  groupNameDefaultI18n: optional<Readonly<Record<string, string>>>(),
  groupMemberCount: optional<bigint>(),
  groupLatestAnnouncementId: optional<string>(),
  groupLatestJoinRequestId: optional<string>(),
  /** How I left the group; absent while I am a member. */
  isRemoved: optional<dto.GroupQuitSource>(),
}) {}

/** Sequence ids between which no message of a chat is missing on this device. */
export type MsgRun = readonly [first: bigint, last: bigint];

export class UiChat extends record("UiChat", {
  chatId: "",
  chatBase: optional<dto.ChatBase>(),
  /** The server was asked for it and gave none: it isn't open to me. */
  isMissing: false,
  chatInfo: optional<dto.ChatInfo>(),
  /** My membership in this chat. */
  chatUserBase: optional<dto.ChatUserBase>(),
  /** My own settings for this chat. */
  chatUserInfo: optional<dto.ChatUserInfo>(),
  chatUnread: optional<dto.ChatUnread>(),
  /** The draft kept on the server. */
  chatDraft: optional<dto.ChatDraft>(),
  /** All known messages in display order. */
  msgList: optional<List<UiMsgListItem>>(),
  /** The part of them that the chat page shows. */
  msgListViewport: optional<List<UiMsgListItem>>(),
  /** What the composer holds, kept on this device. */
  localDraft: optional<UiMsg>(),
  /** The highest client sequence id so far; a message being sent takes the next one. */
  maxChatSeqIdClient: optional<bigint>(),
  /** Where paging back goes on. */
  oldestMsgId: optional<string>(),
  /** See `msg_runs`. */
  msgRuns: [] as readonly MsgRun[],
  /** The server has pushed all messages up to this sequence id, and the unread counts include them. */
  pushedSeqId: 0n,
  /** My custom chat groups that contain this chat. */
  belongToGroupIdList: optional<readonly string[]>(),
  group: optional<UiChatGroup>(),
}) {}
