/** What the server pushes to me, and what that does to the chats: lists, unread counts, badges. */
import { grouped } from "~/base/grouped";
import { logError } from "~/base/log";
import type * as dto from "~/dto";
import { chatListTabsRefresh } from "~/store/chat_list/chat_list_tabs";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { getChat, getMsg } from "~/store/entries/lookup";
import { isMsgSentByMe } from "~/store/entries/msg_predicates";
import { UiMsg, type VamuxContext } from "~/store/records";
import { UiCurrentTab } from "~/store/records/tabs";
import { isMsgMentioningMe } from "./mention";
import { msgsApply } from "./msg_arrival";
import { isMsgListed } from "./msg_list";
import { chatUnreadSet } from "./msg_read";
import { msgRunAdd } from "./msg_runs";
import { msgListViewportsFollow } from "./msg_window";
import { unreadBadgesRaise } from "./unread_badges";

interface InboxOptions {
  /** Older messages are still missing. These show at once, and count when they come in their turn. */
  readonly isEarly: boolean;
  /** What a message changes besides being there. */
  readonly reducerOf: (msg: dto.Msg) => ((state: VamuxContext) => VamuxContext) | undefined;
}

/** Takes messages of my inbox, in its order, with the effect that each would have by itself. */
export function inboxApply(
  state: VamuxContext,
  msgs: readonly dto.Msg[],
  options: InboxOptions,
): VamuxContext {
  try {
    return applyTogether(state, msgs, options);
  } catch (error) {
    // One bad message mustn't keep the others from me.
    if (msgs.length > 1) return msgs.reduce((next, msg) => inboxApply(next, [msg], options), state);
    logError(`message ${msgs[0]?.msgId} can't be taken in`, error);
    return state;
  }
}

function applyTogether(
  state: VamuxContext,
  msgs: readonly dto.Msg[],
  { isEarly, reducerOf }: InboxOptions,
): VamuxContext {
  let next = state;
  let together: dto.Msg[] = [];
  for (const msg of msgs) {
    // What is only for those who are online isn't kept.
    if (!msg.msgBase.isOnlineMsg) together.push(msg);
    const reduce = reducerOf(msg);
    if (!reduce) continue;
    next = msgsReceive(next, together, isEarly);
    together = [];
    try {
      next = reduce(next);
    } catch (error) {
      // One bad notice mustn't keep all later messages from me.
      logError(`notice ${msg.msgId} of type ${msg.msgBase.msgType} failed`, error);
    }
  }
  next = msgsReceive(next, together, isEarly);
  return chatListTabsRefresh(next, new Set(msgs.map(({ msgBase }) => msgBase.chatId)));
}

/** How far my inbox has been received. It never goes back. */
export function maxUserSeqIdRaise(state: VamuxContext, userSeqId: bigint | undefined) {
  const { maxUserSeqId = -1n } = state.msg;
  if (userSeqId === undefined || userSeqId <= maxUserSeqId) return state;
  return state.with({ msg: state.msg.with({ maxUserSeqId: userSeqId }) });
}

function msgsReceive(
  state: VamuxContext,
  msgs: readonly dto.Msg[],
  isEarly: boolean,
): VamuxContext {
  let next = msgsApply(state, msgs);
  for (const [chatId, received] of byChat(next, msgs)) {
    const { pushedSeqId = 0n } = getChat(next, chatId) ?? {};
    const news = received.filter(({ msgBase }) => (msgBase?.chatSeqId ?? 0n) > pushedSeqId);
    if (!isEarly) next = pushedRaise(next, chatId, news);
    next = msgListViewportsFollow(next, state, [chatId]);
    if (!isEarly) next = unreadRaise(next, chatId, news);
    next = membershipRestore(next, chatId, received);
  }
  return next;
}

/** As they came, though each only once: one that I have deleted meanwhile counts for the server too. */
function byChat(state: VamuxContext, msgs: readonly dto.Msg[]): Map<string, UiMsg[]> {
  const received = msgs.filter(({ msgId, msgBase }) => msgBase.chatId && getMsg(state, msgId));
  const once = new Map(received.map((msg) => [msg.msgId, msg])).values();
  return grouped(Array.from(once, (msg) => [msg.msgBase.chatId, UiMsg.fromMsg(msg)]));
}

/** The inbox leaves nothing out, so nothing is missing between the last message before and these. */
function pushedRaise(state: VamuxContext, chatId: string, news: readonly UiMsg[]): VamuxContext {
  const seqIds = news.flatMap(({ msgBase }) => msgBase?.chatSeqId ?? []);
  const pushedSeqId = seqIds.at(-1);
  if (!pushedSeqId) return state;
  const before = getChat(state, chatId)?.pushedSeqId || seqIds[0];
  const next = msgRunAdd(state, chatId, [before ?? pushedSeqId, pushedSeqId]);
  return chatUpsert(next, chatId, { pushedSeqId });
}

function unreadRaise(state: VamuxContext, chatId: string, news: readonly UiMsg[]): VamuxContext {
  const written = news.filter((msg) => msg.msgBase?.isCountUnread && isMsgListed(state, msg));
  if (written.length === 0) return state;
  const { chatReadSeqId = 0n } = getChat(state, chatId)?.chatUnread ?? {};
  const unread = written.filter(
    (msg) => !isMsgSentByMe(state, msg) && (msg.msgBase?.chatSeqId ?? 0n) > chatReadSeqId,
  );
  const mentions = unread.filter((msg) => isMsgMentioningMe(state, msg));
  const next =
    unread.length === 0 || isReading(state, chatId)
      ? state
      : chatUnreadSet(state, chatId, BigInt(unread.length), BigInt(mentions.length));
  return state.uiMessagePage.currentChatId === chatId
    ? unreadBadgesRaise(next, BigInt(unread.length))
    : next;
}

/** The newest message of the chat is on the screen. */
function isReading(state: VamuxContext, chatId: string): boolean {
  const { currentChatId, atMsgListBottom } = state.uiMessagePage;
  const { backgroundMode, currentTab } = state.uiGlobal;
  const { msgList, msgListViewport } = getChat(state, chatId) ?? {};
  return (
    currentChatId === chatId &&
    atMsgListBottom &&
    !backgroundMode &&
    currentTab === UiCurrentTab.MESSAGE &&
    msgList?.last()?.msgId === msgListViewport?.last()?.msgId
  );
}

/** Whoever hears of what is said in a group is in it again. */
function membershipRestore(
  state: VamuxContext,
  chatId: string,
  received: readonly UiMsg[],
): VamuxContext {
  const isRemoved = getChat(state, chatId)?.group?.isRemoved !== undefined;
  if (!isRemoved || !received.some((msg) => isMsgListed(state, msg))) return state;
  return chatUpsert(state, chatId, { group: { isRemoved: undefined } });
}
