/** The ordered messages of a chat, and the part of them that the chat page shows. */
import { List } from "immutable";
import { grouped } from "~/base/grouped";
import * as dto from "~/dto";
import { isGroupOwnerOrAdmin } from "~/store/entries/chat_predicates";
import { chatUpsert, chatUpsertMany } from "~/store/entries/chat_upsert";
import { getChat, getMsg } from "~/store/entries/lookup";
import { type UiChat, type UiMsg, UiMsgListItem, type VamuxContext } from "~/store/records";
import type { UiChatPatch } from "~/store/records/patch";

type MsgList = List<UiMsgListItem>;

/** How many messages are loaded at a time, and how many a chat shows when it opens. */
export const msgPageSize = 30;

/** Oldest first: by place in the chat, then by id. */
function msgListCompare(a: UiMsgListItem, b: UiMsgListItem): number {
  if (a.chatSeqIdClient !== b.chatSeqIdClient) {
    return a.chatSeqIdClient < b.chatSeqIdClient ? -1 : 1;
  }
  if (a.msgId === b.msgId) return 0;
  return a.msgId < b.msgId ? -1 : 1;
}

/** The index of the first item that doesn't come before the given one. */
export function msgListLowerBound(list: MsgList, item: UiMsgListItem): number {
  let low = 0;
  let high = list.size;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (msgListCompare(list.get(middle) as UiMsgListItem, item) < 0) low = middle + 1;
    else high = middle;
  }
  return low;
}

export function msgListIndexOf(
  list: MsgList | undefined,
  item: UiMsgListItem | undefined,
): number | undefined {
  if (!list || !item) return undefined;
  const index = msgListLowerBound(list, item);
  const found = list.get(index);
  return found && msgListCompare(found, item) === 0 ? index : undefined;
}

/** Whether a message shows in its chat. Some are only for those who run the group. */
export function isMsgListed(state: VamuxContext, msg: UiMsg | undefined): boolean {
  if (!msg?.msgBase) return false;
  if (msg.msgBase.chatSeqId === 0n && msg.chatSeqIdClient === 0n) return false;
  switch (msg.msgBase.msgStatus) {
    case dto.MsgStatus.VISIBLE:
    case dto.MsgStatus.RECALLED:
    case dto.MsgStatus.SENDING:
    case dto.MsgStatus.SENT_FAILED:
      return true;
    case dto.MsgStatus.VISIBLE_ADMIN:
      return isGroupOwnerOrAdmin(getChat(state, msg.msgBase.chatId));
    default:
      return false;
  }
}

/** Puts stored messages into the list of their chat. What is shown of it stays as it is. */
export function chatMsgListInsert(
  state: VamuxContext,
  chatId: string,
  msgIds: Iterable<string>,
): VamuxContext {
  return chatMsgListInsertMany(state, new Map([[chatId, msgIds]]));
}

/** Takes message ids by chat id. */
export function chatMsgListInsertMany(
  state: VamuxContext,
  msgIdsByChat: ReadonlyMap<string, Iterable<string>>,
): VamuxContext {
  const patches: [string, UiChatPatch][] = [];
  for (const [chatId, msgIds] of msgIdsByChat) {
    const list = getChat(state, chatId)?.msgList ?? noItems;
    const msgList = withItems(list, newItems(state, list, msgIds));
    if (msgList !== list) patches.push([chatId, { msgList }]);
  }
  return chatUpsertMany(state, patches);
}

const noItems: MsgList = List();

function newItems(state: VamuxContext, list: MsgList, msgIds: Iterable<string>): UiMsgListItem[] {
  const news: UiMsgListItem[] = [];
  for (const msgId of new Set(msgIds)) {
    const msg = getMsg(state, msgId);
    if (!msg || !isMsgListed(state, msg)) continue;
    const item = UiMsgListItem.fromUiMsg(msg);
    if (msgListIndexOf(list, item) === undefined) news.push(item);
  }
  return news.sort(msgListCompare);
}

/** A page of messages mostly falls into one gap, so each gap is filled in one step. */
function withItems(list: MsgList, news: readonly UiMsgListItem[]): MsgList {
  const gaps = grouped(news.map((item) => [msgListLowerBound(list, item), item]));
  // From the end, so that the indexes before stay right.
  return [...gaps].reduceRight((next, [index, items]) => spliced(next, index, 0, items), list);
}

/** Like `splice`, but it moves only the shorter side of the list. */
function spliced(
  list: MsgList,
  index: number,
  removeCount: number,
  items: readonly UiMsgListItem[] = [],
): MsgList {
  const before = list.slice(0, index);
  const after = list.slice(index + removeCount);
  return before.size < after.size
    ? after.unshift(...before, ...items)
    : before.concat(items, after);
}

/** Takes an item out of the list. Who removes a visible one sets the viewport anew. */
export function chatMsgListRemove(
  state: VamuxContext,
  chatId: string,
  item: UiMsgListItem,
): VamuxContext {
  const list = getChat(state, chatId)?.msgList;
  const index = msgListIndexOf(list, item);
  if (!list || index === undefined) return state;
  return chatUpsert(state, chatId, { msgList: spliced(list, index, 1) });
}

/**
 * Shows what lies between the first visible message and the last one, or `upTo`: what was inserted
 * there becomes visible. With the newest message as `upTo` the page follows the conversation.
 */
export function chatMsgListViewportExtend(
  state: VamuxContext,
  chatId: string,
  upTo?: UiMsgListItem,
): VamuxContext {
  const chat = getChat(state, chatId);
  if (!chat?.msgList || !(upTo || chat.msgListViewport?.size)) return state;
  const [start, end] = msgListViewportRange(chat, upTo);
  return chatSetMsgListViewport(state, chatId, chat.msgList.slice(start, end));
}

/** Where the viewport begins and ends in the list. It is empty there when its last item is gone. */
export function msgListViewportRange(
  { msgList, msgListViewport }: UiChat,
  last = msgListViewport?.last(),
): [start: number, end: number] {
  const start = msgListIndexOf(msgList, msgListViewport?.first()) ?? 0;
  return [start, (msgListIndexOf(msgList, last) ?? -1) + 1];
}

/** `viewport` is a run of the chat's list. */
export function chatSetMsgListViewport(
  state: VamuxContext,
  chatId: string,
  viewport: MsgList,
): VamuxContext {
  // A slice is always a new object; the page mustn't be drawn again for one with the same items.
  if (getChat(state, chatId)?.msgListViewport?.equals(viewport)) return state;
  return chatUpsert(state, chatId, { msgListViewport: viewport });
}
