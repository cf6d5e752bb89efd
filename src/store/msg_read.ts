/** What I have read, and how that changes the unread counts of a chat. */
import * as dto from "../dto";
import { chatUpsert } from "./chat_upsert";
import { getChat, getMsg } from "./lookup";
import { isMsgListed } from "./msg_list";
import { isMsgSentByMe } from "./msg_predicates";
import type { UiMsg, VamuxContext } from "./records";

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
