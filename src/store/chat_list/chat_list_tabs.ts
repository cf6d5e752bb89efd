/** The lists of the message tab: which chats each holds, and in which order. */
import { Set as ImmutableSet, List } from "immutable";
import type { ChangesOf } from "~/base/record";
import { sameValue } from "~/base/value";
import { isChatMutedOrMinimized, isPrivateChat } from "~/store/entries/chat_predicates";
import { chatLatestMsg, getChat } from "~/store/entries/lookup";
import { messagePageChange } from "~/store/entries/message_page";
import {
  type UiChat,
  UiChatListItem,
  UiChatListTab,
  UiJumpToChat,
  type UiMsg,
  type VamuxContext,
} from "~/store/records";
import { UiChatListTabType } from "~/store/records/tabs";

/** Above every other score: times are milliseconds, and those of drafts count a hundredfold. */
const PINNED_SCORE = 10n ** 16n;

/**
 * Puts chats where they belong now, after anything that may move them. Those in which I'm not, as far as
 * is known, are ignored: one that I left may still be named by a custom group. A group that is over for me
 * keeps its place, though its messages are gone.
 */
export function chatListTabsRefresh(state: VamuxContext, chatIds: Iterable<string>): VamuxContext {
  const places = [...new Set(chatIds)].flatMap((chatId) => {
    const chat = getChat(state, chatId);
    if (!chat?.chatUserBase) return [];
    const latestMsg = chatLatestMsg(state, chat);
    const keptScore = chat.group?.isRemoved === undefined ? undefined : scoreIn(state, chatId);
    const score = keptScore ?? chatListItemScore(chat, latestMsg);
    const item = new UiChatListItem({ chatId, score });
    return { item, tabs: tabsShowing(state, chat, latestMsg) };
  });
  const moved = new Set(places.map(({ item }) => item.chatId));
  return tabsChange(state, (tab, type) => {
    const items = places.flatMap(({ item, tabs }) => (tabs.includes(type) ? item : []));
    return chatsPlace(tab, moved, items.sort(chatListItemCompare));
  });
}

/** Where a chat stands so far. */
function scoreIn({ uiMessagePage }: VamuxContext, chatId: string): bigint | undefined {
  const items = [...uiMessagePage.tabs.values()].map(({ chatList }) =>
    chatList?.find((item) => item.chatId === chatId),
  );
  return items.find(Boolean)?.score;
}

export function chatListTabsUpdateChat(state: VamuxContext, chatId: string): VamuxContext {
  return chatListTabsRefresh(state, [chatId]);
}

/** Takes a chat out of every list. */
export function chatRemoveFromTabs(state: VamuxContext, chatId: string): VamuxContext {
  return tabsChange(state, (tab) => chatsPlace(tab, new Set([chatId]), []));
}

/** Takes chats out of a tab, and puts those that belong there, in order, into their new places. */
function chatsPlace(
  tab: UiChatListTab,
  chatIds: ReadonlySet<string>,
  items: readonly UiChatListItem[],
): UiChatListTab {
  const list = tab.chatList?.toArray() ?? [];
  const before = list.filter(({ chatId }) => chatIds.has(chatId));
  if (sameValue(before, items)) return tab;

  const staying = new Set(items.map(({ chatId }) => chatId));
  // `subtract` would walk through all ids.
  const chatIdSet = (tab.chatIdSet ?? ImmutableSet<string>()).withMutations((ids) => {
    for (const { chatId } of before) if (!staying.has(chatId)) ids.delete(chatId);
    for (const chatId of staying) ids.add(chatId);
  });
  const others = list.filter(({ chatId }) => !chatIds.has(chatId));
  // Two sorted runs: the built-in sort recognises and merges them.
  const chatList = List([...others, ...items].sort(chatListItemCompare));
  return tab.with({ chatIdSet, chatList });
}

/** The tabs that a chat belongs to by its settings. */
function chatListTabsOfChat(state: VamuxContext, chat: UiChat): UiChatListTabType[] {
  const { message, later, minimize, group } = UiChatListTabType;
  const tabs = [chat.chatUserInfo?.isMinimize ? minimize : message];
  if (chat.chatUserInfo?.isDealLater) tabs.push(later);
  if (state.uiMessagePage.tabs.get(group)?.chatIdSet?.has(chat.chatId)) tabs.push(group);
  return tabs;
}

/** A hidden chat stays in its custom group, and so does one in which nothing has happened yet. */
function tabsShowing(state: VamuxContext, chat: UiChat, latestMsg: UiMsg | undefined) {
  const tabs = chatListTabsOfChat(state, chat);
  return isChatHiddenInList(chat, latestMsg) || isChatUntouched(chat, latestMsg)
    ? tabs.filter((type) => type === UiChatListTabType.group)
    : tabs;
}

/** A first call that fails, for one, leaves such a private chat behind. */
function isChatUntouched(chat: UiChat, latestMsg: UiMsg | undefined): boolean {
  const hadMsgs = latestMsg || chat.chatUnread?.chatReadSeqId; // they may have been deleted since
  return isPrivateChat(chat) && !hadMsgs && chatListItemScore(chat, latestMsg) === 0n;
}

/** Until something happens in it, or it is moved to the top. */
function isChatHiddenInList(chat: UiChat, latestMsg: UiMsg | undefined): boolean {
  const { hideAt = 0n, moveToTopAt = 0n } = chat.chatUserInfo ?? {};
  return hideAt > 0n && hideAt >= msgTime(latestMsg) && hideAt >= moveToTopAt;
}

/** Pinned chats stand above those with a draft, and these above all others; then the latest first. */
function chatListItemScore(chat: UiChat, latestMsg: UiMsg | undefined): bigint {
  const info = chat.chatUserInfo;
  const sentAt = msgTime(latestMsg);
  const movedAt = info?.moveToTopAt ?? 0n;
  const draftAt = (chat.chatDraft?.draftAt ?? 0n) + msgTime(chat.localDraft);
  const pinned = info?.isStickOnTop ? PINNED_SCORE : 0n;
  return (sentAt > movedAt ? sentAt : movedAt) + draftAt * 100n + pinned;
}

const msgTime = (msg: UiMsg | undefined) => msg?.msgBase?.msgCreatedAt ?? 0n;

/** The order of the lists: the higher score first, then the greater id. */
export function chatListItemCompare(a: UiChatListItem, b: UiChatListItem): number {
  if (a.score !== b.score) return a.score > b.score ? -1 : 1;
  return a.chatId > b.chatId ? -1 : 1;
}

/**
 * Fills the group tab with the chats of one of my custom groups, or empties it. To be repeated when
 * the groups have changed: who left is taken out.
 */
export function chatCustomGroupSelect(state: VamuxContext, chatGroupId?: string): VamuxContext {
  const groups = state.chat.chatCustomGroupInfo.chatCustomGroupList;
  const group = groups.find((group) => group.chatGroupId === chatGroupId);
  if (!group && chatGroupId !== undefined) return state;

  const page = state.uiMessagePage;
  const isSame = page.currentChatCustomGroupId === chatGroupId;
  const before = (isSame && page.tabs.get(UiChatListTabType.group)) || new UiChatListTab();
  const next = tabChange(
    messagePageChange(state, { currentChatCustomGroupId: chatGroupId }),
    UiChatListTabType.group,
    { ...before, chatIdSet: group && ImmutableSet(group.chatIdList) },
  );
  const listed = before.chatList?.toArray().map(({ chatId }) => chatId) ?? [];
  return chatListTabsRefresh(next, [...listed, ...(group?.chatIdList ?? [])]);
}

/** Asks the list to scroll to one of its places. */
export function chatListTabScrollIndexSet(
  state: VamuxContext,
  type: UiChatListTabType,
  index: number,
): VamuxContext {
  const next = tabChange(state, type, { unreadScrollToIndex: index });
  const jumpToChat = new UiJumpToChat({ animation: true });
  return messagePageChange(next, { jumpToChat });
}

/**
 * Where the next unread chat of the current tab stands, going round from the last one that was
 * jumped to. Muted and folded chats come only when no other is unread; with nothing left, it's the top.
 */
export function chatListNextUnreadIndex(state: VamuxContext): number | undefined {
  const tab = state.uiMessagePage.tabs.get(state.uiMessagePage.currentChatListTab);
  if (!tab?.chatList) return undefined;

  const unread = tab.chatList.toArray().flatMap(({ chatId }, index) => {
    const chat = getChat(state, chatId);
    return chat?.chatUnread?.chatUnreadCount
      ? { index, isQuiet: isChatMutedOrMinimized(chat) }
      : [];
  });
  const loud = unread.filter(({ isQuiet }) => !isQuiet);
  const stops = (loud.length > 0 ? loud : unread).map(({ index }) => index);
  const last = tab.unreadScrollToIndex ?? -1;
  const next = stops[(stops.indexOf(last) + 1) % stops.length];
  return next === undefined || next === last ? 0 : next;
}

function tabChange(
  state: VamuxContext,
  type: UiChatListTabType,
  changes: ChangesOf<UiChatListTab>,
): VamuxContext {
  return tabsChange(state, (tab, each) => (each === type ? tab.with(changes) : tab));
}

function tabsChange(
  state: VamuxContext,
  change: (tab: UiChatListTab, type: UiChatListTabType) => UiChatListTab,
): VamuxContext {
  const { tabs } = state.uiMessagePage;
  return messagePageChange(state, {
    tabs: new Map([...tabs].map(([type, tab]) => [type, change(tab, type)])),
  });
}
