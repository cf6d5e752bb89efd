/** What I have read, and how that changes the unread counts of a chat. */
import { List } from "immutable";
import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { chatLatestMsg, getChat, getMsg } from "~/store/entries/lookup";
import { isMsgSentByMe } from "~/store/entries/msg_predicates";
import { msgPlaceOf, msgUpsertMany } from "~/store/entries/msg_upsert";
import { type UiMsg, UiMsgListItem, type VamuxContext } from "~/store/records";
import type { UiMsgPatch } from "~/store/records/patch";
import { isMsgMentioningMe } from "./mention";
import { isMsgListed, msgListLowerBound } from "./msg_list";
import { isUnreadBadgeDownReached, unreadBadgesPass } from "./unread_badges";

/** A message that counts as read once I have seen it. */
export function msgReadable(state: VamuxContext, msgId: string): boolean {
  const msg = getMsg(state, msgId);
  return isMsgListed(state, msg) && !msg?.msgPropRead?.isRead && !isMsgSentByMe(state, msg);
}

/** The oldest and the newest of the messages that I see, and the first after the unread badge's aim. */
export function msgReadRange(state: VamuxContext, msgIds: readonly string[]) {
  const { visible, jumpToNextChatSeqId } = state.uiMessagePage.unreadBadgeUp;
  const place = (msg: UiMsg) => msg.chatSeqIdClient ?? 0n;
  let oldest: UiMsg | undefined;
  let newest: UiMsg | undefined;
  let firstUnread: UiMsg | undefined;
  for (const msgId of msgIds) {
    const msg = getMsg(state, msgId);
    if (!msg?.msgBase || !isMsgListed(state, msg)) continue;
    if (!oldest || place(msg) <= place(oldest)) oldest = msg;
    if (!newest || place(msg) >= place(newest)) newest = msg;
    const isUnread = visible && msg.msgBase.chatSeqId > jumpToNextChatSeqId;
    if (isUnread && (!firstUnread || place(msg) < place(firstUnread))) firstUnread = msg;
  }
  return { oldest, newest, firstUnread };
}

/** How many of a chat's messages between two sequence ids others have written, and how many mention me. */
export function unreadBetween(
  state: VamuxContext,
  chatId: string,
  after: bigint,
  upTo: bigint,
): { count: bigint; mentions: bigint } {
  const msgList = getChat(state, chatId)?.msgList ?? List();
  const end = new UiMsgListItem({ chatSeqIdClient: msgPlaceOf(upTo + 1n) });
  let count = 0n;
  let mentions = 0n;
  for (let index = msgListLowerBound(msgList, end) - 1; index >= 0; index--) {
    const msg = getMsg(state, msgList.get(index)?.msgId);
    if (!msg?.msgBase) continue;
    if (msg.msgBase.chatSeqId <= after) break;
    if (!msg.msgBase.isCountUnread || isMsgSentByMe(state, msg)) continue;
    count++;
    if (isMsgMentioningMe(state, msg)) mentions++;
  }
  return { count, mentions };
}

/** These messages are on my screen, so they and all before them are read. */
export function msgsRead(
  state: VamuxContext,
  chatId: string,
  msgIds: readonly string[],
): VamuxContext {
  const chat = getChat(state, chatId);
  const { oldest, newest, firstUnread } = msgReadRange(state, msgIds);
  if (!chat || !oldest || !newest) return state;

  const marks = msgIds.flatMap((msgId) =>
    msgReadable(state, msgId) ? [[msgId, readMark(getMsg(state, msgId))] as const] : [],
  );
  const latest = chatLatestMsg(state, chat) ?? newest;
  // Who comes to where the lower badge leads has caught up.
  const isToEnd = newest === latest || isUnreadBadgeDownReached(state, newest);
  const { chatReadSeqId, chatUnreadCount, chatUnreadMentionCount } =
    chat.chatUnread ?? dto.emptyOf(dto.ChatUnreadSchema);
  const seen = isToEnd
    ? { count: chatUnreadCount, mentions: chatUnreadMentionCount }
    : unreadBetween(state, chatId, chatReadSeqId, newest.msgBase?.chatSeqId ?? 0n);

  let next = msgUpsertMany(state, marks);
  next = unreadBadgesPass(next, { oldest, newest, firstUnread, latest });
  const readTo = isToEnd ? latest : newest;
  return chatUnreadSet(next, chatId, -seen.count, -seen.mentions, readTo.msgBase?.chatSeqId);
}

/** Until the server's own record of it comes. */
function readMark(msg: UiMsg | undefined): UiMsgPatch {
  const msgPropRead = msg?.msgPropRead ?? dto.emptyOf(dto.MsgPropReadSchema);
  return { msgPropRead: dto.change(msgPropRead, { isRead: true }) };
}

/** Adds to the unread counts of a chat. The read position only moves forward. */
export function chatUnreadSet(
  state: VamuxContext,
  chatId: string,
  unreadDelta: bigint,
  mentionDelta: bigint,
  chatReadSeqId = 0n,
): VamuxContext {
  const before = getChat(state, chatId)?.chatUnread ?? dto.emptyOf(dto.ChatUnreadSchema);
  const chatUnread = dto.make(dto.ChatUnreadSchema, {
    chatReadSeqId: chatReadSeqId > before.chatReadSeqId ? chatReadSeqId : before.chatReadSeqId,
    chatUnreadCount: atLeastZero(before.chatUnreadCount + unreadDelta),
    chatUnreadMentionCount: atLeastZero(before.chatUnreadMentionCount + mentionDelta),
  });
  return chatUpsert(state, chatId, { chatUnread });
}

function atLeastZero(count: bigint): bigint {
  return count > 0n ? count : 0n;
}
