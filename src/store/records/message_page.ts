import type { Set as ImmutableSet, List } from "immutable";
import { optional, record } from "~/base/record";
import * as dto from "~/dto";
import { UiMsgSelectMode } from "./enums";
import type { UiMsgUpload } from "./msg";
import { UiChatListTabType } from "./tabs";

/** A chat's place in a list; the higher score stands further up. */
export class UiChatListItem extends record("UiChatListItem", { chatId: "", score: 0n }) {}

export class UiChatListTab extends record("UiChatListTab", {
  /** All chats that belong to the tab. */
  chatIdSet: optional<ImmutableSet<string>>(),
  /** They in display order. */
  chatList: optional<List<UiChatListItem>>(),
  /** Where the next unread chat is, as an index in the list. */
  unreadScrollToIndex: optional<number>(),
}) {}

/** Order of the chat list as the server keeps it. */
export class UiChatListSnapshot extends record("UiChatListSnapshot", {
  version: 0n,
  chatIdList: [] as readonly string[],
}) {}

/** Asks the chat list to scroll to a chat; with an empty id, to the next unread one. */
export class UiJumpToChat extends record("UiJumpToChat", { chatId: "", animation: false }) {}

export class UiJumpToMsg extends record("UiJumpToMsg", { msgId: "", animation: false }) {}

/** Asked of the composer by another view, such as a text to edit. The composer does it and clears this. */
export class UiEditingMsg extends record("UiEditingMsg", {
  msgType: dto.MsgType.TEXT,
  msgContent: dto.emptyOf(dto.MsgContentSchema),
  replyMsgId: optional<string>(),
  uploadList: optional<readonly UiMsgUpload[]>(),
  /** Someone to mention where the caret is. */
  mentionUserId: optional<string>(),
}) {}

export class VamuxContextUiMessagePageSidebar extends record("VamuxContextUiMessagePageSidebar", {
  /** The member list shows avatars only. */
  groupMemberSimpleMode: false,
  chatComplainOptionList: [] as readonly dto.ChatComplainOption[],
  chatComplain: dto.make(dto.ChatComplainBaseSchema, {
    complainReason: "",
    complainSpecificReason: "",
    complainDescription: "",
  }),
  currentComplainReason: "",
  /** How often members of the open group have come, left or changed. */
  memberChangeCount: 0,
}) {}

const unreadBadge = {
  visible: false,
  /** No scrolling has been reported since the chat was opened. */
  afterOpenChat: true,
  unreadCount: 0n,
  /** Where a tap on the badge leads. */
  jumpToNextChatSeqId: 0n,
};

/** Points to unread messages above the visible part. */
export class VamuxContextUiMessagePageUnreadBadgeUp extends record(
  "VamuxContextUiMessagePageUnreadBadgeUp",
  unreadBadge,
) {}

/** Points to unread messages below. */
export class VamuxContextUiMessagePageUnreadBadgeDown extends record(
  "VamuxContextUiMessagePageUnreadBadgeDown",
  unreadBadge,
) {}

/** Since when and until when someone types. Two notices with the same times are still two. */
export class TypingTime {
  constructor(
    readonly beginAt = 0n,
    readonly endAt = 0n,
  ) {}
}

/** The messages tab and the open chat. */
export class VamuxContextUiMessagePage extends record("VamuxContextUiMessagePage", {
  chatListLoaded: false,
  tabs: new Map(
    Object.values(UiChatListTabType).map((tab) => [tab, new UiChatListTab()]),
  ) as ReadonlyMap<UiChatListTabType, UiChatListTab>,
  currentChatListTab: UiChatListTabType.message,
  jumpToChat: optional<UiJumpToChat>(),
  currentChatCustomGroupId: optional<string>(),
  currentChatId: optional<string>(),
  /** The messages with which the chat opens are on their way. */
  isAwaitingMsgs: false,
  /** The message list is scrolled to its newest message. */
  atMsgListBottom: false,
  /** The message list fills the screen. */
  isMsgListFull: false,
  editingMsg: optional<UiEditingMsg>(),
  selectMode: UiMsgSelectMode.None,
  /** In the order of selection. */
  selectedMsgIdList: [] as readonly string[],
  /** A panel below the composer is open. */
  chatFooterPanelVisible: false,
  jumpToMsg: optional<UiJumpToMsg>(),
  userTyping: new TypingTime(),
  sidebar: new VamuxContextUiMessagePageSidebar(),
  unreadBadgeUp: new VamuxContextUiMessagePageUnreadBadgeUp(),
  unreadBadgeDown: new VamuxContextUiMessagePageUnreadBadgeDown(),
}) {}
