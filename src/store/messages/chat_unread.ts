/** Marks on whole chats, without looking at their messages. */
import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { chatLatestMsg, getChat } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { chatUnreadSet } from "./msg_read";

export function chatMarkRead(state: VamuxContext, chatId: string): VamuxContext {
  const { chatUnreadCount = 0n, chatUnreadMentionCount = 0n } = chatUnreadOf(state, chatId) ?? {};
  if (chatUnreadCount === 0n) return state;
  const readTo = latestSeqId(state, chatId);
  return chatUnreadSet(state, chatId, -chatUnreadCount, -chatUnreadMentionCount, readTo);
}

/** As if one message were unread. */
export function chatMarkUnread(state: VamuxContext, chatId: string): VamuxContext {
  const chatUnread = chatUnreadOf(state, chatId);
  if (chatUnread?.chatUnreadCount !== 0n) return state;
  return chatUnreadSet(state, chatId, 1n, -chatUnread.chatUnreadMentionCount);
}

/** In a chat with nothing unread the read position follows what comes in. */
export function chatReadToLatest(state: VamuxContext, chatId: string): VamuxContext {
  const chatUnread = chatUnreadOf(state, chatId);
  const latest = latestSeqId(state, chatId);
  if (chatUnread?.chatUnreadCount !== 0n || latest <= chatUnread.chatReadSeqId) return state;
  return chatUnreadSet(state, chatId, 0n, 0n, latest);
}

/**
 * One of my devices has read. What it tells may be older than what I have read here. What this one told
 * is only news where the server went further: to a message that came in before it was told.
 */
export function chatUnreadTake(
  state: VamuxContext,
  notice: dto.MsgChatUnreadUpdateNotify,
  { isFromHere }: { isFromHere: boolean },
): VamuxContext {
  const { chatId, chatUnread } = notice;
  const { chatReadSeqId = 0n } = chatUnreadOf(state, chatId) ?? {};
  const isNews = isFromHere
    ? chatUnread.chatReadSeqId > chatReadSeqId
    : chatUnread.chatReadSeqId >= chatReadSeqId;
  return dto.isSet(notice, "chatUnread") && isNews
    ? chatUpsert(state, chatId, { chatUnread })
    : state;
}

const chatUnreadOf = (state: VamuxContext, chatId: string) => getChat(state, chatId)?.chatUnread;

function latestSeqId(state: VamuxContext, chatId: string): bigint {
  return chatLatestMsg(state, getChat(state, chatId))?.msgBase?.chatSeqId ?? 0n;
}
