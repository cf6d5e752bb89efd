/** The part of a chat's messages that the page shows. It never spans a place where some are missing. */
import type { List } from "immutable";
import * as dto from "~/dto";
import { chatUpsertMany } from "~/store/entries/chat_upsert";
import { getChat, getMsg } from "~/store/entries/lookup";
import { isMsgLocalOnly } from "~/store/entries/msg_predicates";
import { type UiChat, UiMsgListItem, type VamuxContext } from "~/store/records";
import {
  chatSetMsgListViewport,
  msgListIndexOf,
  msgListLowerBound,
  msgListViewportRange,
  msgPageSize,
} from "./msg_list";
import { msgRunReach } from "./msg_runs";

type MsgList = List<UiMsgListItem>;

const { NEWER, OLDER, LATEST } = dto.PullDirection;

/**
 * After messages have come into lists: what lies between visible ones shows too, and a page that showed
 * all there was goes on doing so. Chats that aren't open will open with their newest messages.
 */
export function msgListViewportsFollow(
  state: VamuxContext,
  before: VamuxContext,
  chatIds: Iterable<string>,
): VamuxContext {
  const patches = Array.from(chatIds).flatMap((chatId) => {
    const chat = getChat(state, chatId);
    const msgListViewport = chat && viewportNow(state, chat, before);
    if (!msgListViewport || chat.msgListViewport?.equals(msgListViewport)) return [];
    return [[chatId, { msgListViewport }] as const];
  });
  return chatUpsertMany(state, patches);
}

function viewportNow(state: VamuxContext, chat: UiChat, before: VamuxContext): MsgList | undefined {
  const { msgList, msgRuns, chatId } = chat;
  const old = getChat(before, chatId);
  if (!msgList?.size || (old?.msgList === msgList && old.msgRuns === msgRuns)) return undefined;
  const [first, last] = [old?.msgListViewport?.first(), old?.msgListViewport?.last()];
  const showedAll = !old || isShowingAll(before, old);
  const isOpen = state.uiMessagePage.currentChatId === chatId;
  if (!first || !last || (showedAll && !isOpen)) return msgListLatestRun(state, chat);

  // By their places: the messages that stood there may have been replaced.
  const start = msgListLowerBound(msgList, placeOf(first.chatSeqIdClient));
  const end = msgListLowerBound(msgList, placeOf(last.chatSeqIdClient + 1n));
  const reach = showedAll ? msgRunReach(state, chat, end - 1, Number.POSITIVE_INFINITY) : end - 1;
  return msgList.slice(start, reach + 1);
}

/** Comes before every message in that place. */
const placeOf = (chatSeqIdClient: bigint) => new UiMsgListItem({ chatSeqIdClient });

/** Nothing that is known follows the last visible message. */
function isShowingAll(state: VamuxContext, chat: UiChat): boolean {
  const last = msgListViewportRange(chat)[1] - 1;
  return last < 0 || msgRunReach(state, chat, last, 1) === last;
}

/** The newest messages of a chat, a page at most. */
function msgListLatestRun(state: VamuxContext, chat: UiChat): MsgList | undefined {
  const last = (chat.msgList?.size ?? 0) - 1;
  return chat.msgList?.slice(msgRunReach(state, chat, last, 1 - msgPageSize));
}

/** A chat starts over with its newest messages, however far it was scrolled before. */
export function chatMsgListViewportTrim(state: VamuxContext, chatId: string): VamuxContext {
  const chat = getChat(state, chatId);
  const viewport = chat && msgListLatestRun(state, chat);
  return viewport ? chatSetMsgListViewport(state, chatId, viewport) : state;
}

export interface MsgPagePlan {
  /** What the page shows then, as far as it is known. */
  readonly window?: MsgList;
  readonly needFetch: boolean;
  /** The sequence id from which the server is asked. */
  readonly chatSeqIdBegin: bigint;
}

/** How the page comes to show the newest messages, or a page more of older or newer ones. */
export function msgPagePlan(
  state: VamuxContext,
  chatId: string,
  direction: dto.PullDirection,
): MsgPagePlan {
  const chat = getChat(state, chatId);
  if (!chat?.msgList?.size) return { needFetch: true, chatSeqIdBegin: 0n };

  const [start, end] = msgListViewportRange(chat);
  if (direction === LATEST || start >= end) {
    return { window: msgListLatestRun(state, chat), needFetch: true, chatSeqIdBegin: 0n };
  }
  const first = direction === OLDER ? msgRunReach(state, chat, start, -msgPageSize) : start;
  const last = direction === NEWER ? msgRunReach(state, chat, end - 1, msgPageSize) : end - 1;
  const edge = getMsg(state, chat.msgList.get(direction === OLDER ? start : end - 1)?.msgId);
  const edgeSeqId = edge?.msgBase?.chatSeqId ?? 0n;
  return {
    window: chat.msgList.slice(first, last + 1),
    needFetch: start - first + last + 1 - end < msgPageSize,
    // A message being sent has the id of the one before it, which is to come too.
    chatSeqIdBegin: direction === OLDER && isMsgLocalOnly(edge) ? edgeSeqId + 1n : edgeSeqId,
  };
}

/** What the page shows after a jump to a message, and whether that is as much as it should be. */
export function msgJumpWindow(
  state: VamuxContext,
  chatId: string,
  msgId: string,
): { window: MsgList; isWhole: boolean } | undefined {
  const chat = getChat(state, chatId);
  const msg = getMsg(state, msgId);
  const index = msg && msgListIndexOf(chat?.msgList, UiMsgListItem.fromUiMsg(msg));
  if (!chat?.msgList || index === undefined) return undefined;

  const newer = Math.ceil(msgPageSize / 2);
  const older = msgPageSize - newer - 1;
  const first = msgRunReach(state, chat, index, -older);
  const last = msgRunReach(state, chat, index, newer);
  // What is on the screen already stays there.
  const [start, end] = msgListViewportRange(chat);
  const isVisible = (at: number) => start <= at && at < end;
  return {
    window: chat.msgList.slice(isVisible(first) ? start : first, isVisible(last) ? end : last + 1),
    isWhole: last - first === older + newer,
  };
}
