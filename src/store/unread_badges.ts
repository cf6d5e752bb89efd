/**
 * The badges that float over the open chat while unread messages lie above or below the screen. Each
 * report of what lies there may show one; the first after a chat was opened counts from where reading
 * had stopped.
 */
import { getChat, getMsg } from "./lookup";
import { messagePageChange } from "./message_page";
import { msgListIndexOf } from "./msg_list";
import { UiMsgListItem, type VamuxContext } from "./records";

export function msgsAboveViewport(state: VamuxContext, msgIds: readonly string[]): VamuxContext {
  if (msgIds.length === 0) return state;
  const badge = state.uiMessagePage.unreadBadgeUp;
  const isUnjudged = badge.afterOpenChat && !badge.visible;
  const visible = msgIds.some((msgId) => seqIdOf(state, msgId) > badge.jumpToNextChatSeqId);
  return messagePageChange(state, {
    isMsgListFull: true,
    unreadBadgeUp: isUnjudged ? badge.with({ visible, afterOpenChat: false }) : badge,
  });
}

export function msgsBelowViewport(state: VamuxContext, msgIds: readonly string[]): VamuxContext {
  const { unreadBadgeUp, unreadBadgeDown: badge } = state.uiMessagePage;
  if (msgIds.length === 0 || badge.visible) return state;

  const chat = getChat(state, getMsg(state, msgIds[0])?.msgBase?.chatId);
  const { chatUnreadCount = 0n, chatReadSeqId = 0n } = chat?.chatUnread ?? {};
  const unreadCount = badge.afterOpenChat ? badge.unreadCount : chatUnreadCount;
  const jumpToNextChatSeqId = badge.afterOpenChat ? badge.jumpToNextChatSeqId : chatReadSeqId;
  const isBelow = msgIds.some((msgId) =>
    badge.afterOpenChat
      ? followsRead(state, msgId, jumpToNextChatSeqId)
      : seqIdOf(state, msgId) >= jumpToNextChatSeqId,
  );
  const visible = isBelow && unreadCount > 0n;
  return messagePageChange(state, {
    isMsgListFull: true,
    unreadBadgeDown: badge.with({
      visible,
      afterOpenChat: false,
      unreadCount,
      jumpToNextChatSeqId,
    }),
    unreadBadgeUp: visible
      ? unreadBadgeUp.with({ visible: false, afterOpenChat: false })
      : unreadBadgeUp,
  });
}

/** From the second report on, what counts is the chat's own unread count. */
export function unreadBadgesAfterOpenClear(state: VamuxContext): VamuxContext {
  const { unreadBadgeUp, unreadBadgeDown } = state.uiMessagePage;
  if (!unreadBadgeDown.afterOpenChat) return state;
  return messagePageChange(state, {
    unreadBadgeUp: unreadBadgeUp.with({ afterOpenChat: false }),
    unreadBadgeDown: unreadBadgeDown.with({ afterOpenChat: false }),
  });
}

function seqIdOf(state: VamuxContext, msgId: string | undefined): bigint {
  return getMsg(state, msgId)?.msgBase?.chatSeqId ?? -1n;
}

/** Whether the message stands right behind one that I have read. */
function followsRead(state: VamuxContext, msgId: string, chatReadSeqId: bigint): boolean {
  const msg = getMsg(state, msgId);
  const items = getChat(state, msg?.msgBase?.chatId)?.msgListViewport;
  const index = (msg && msgListIndexOf(items, UiMsgListItem.fromUiMsg(msg))) ?? 0;
  const before = index > 0 ? getMsg(state, items?.get(index - 1)?.msgId)?.msgBase : undefined;
  return before !== undefined && before.chatSeqId <= chatReadSeqId;
}
