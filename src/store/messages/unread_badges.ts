/**
 * The badges that float over the open chat while unread messages lie above or below the screen. Each
 * report of what lies there may show one; the first after a chat was opened counts from where reading
 * had stopped.
 */

import { getChat, getCurrentChat, getMsg } from "~/store/entries/lookup";
import { messagePageChange } from "~/store/entries/message_page";
import {
  type UiMsg,
  UiMsgListItem,
  type VamuxContext,
  VamuxContextUiMessagePageUnreadBadgeUp,
} from "~/store/records";
import { UiCurrentTab } from "~/store/records/tabs";
import { msgListIndexOf } from "./msg_list";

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

/** What of a chat is on the screen. */
interface SeenMsgs {
  readonly oldest: UiMsg;
  readonly newest: UiMsg;
  /** The first one after the aim of the upper badge. */
  readonly firstUnread?: UiMsg;
  /** The newest of the chat, on the screen or not. */
  readonly latest: UiMsg;
}

/** A badge goes once the messages are seen to which it leads. */
export function unreadBadgesPass(state: VamuxContext, seen: SeenMsgs): VamuxContext {
  const { unreadBadgeUp: up, unreadBadgeDown: down } = state.uiMessagePage;
  const gone = { visible: false, unreadCount: 0n };
  return messagePageChange(state, {
    unreadBadgeUp: isUnreadBadgeUpReached(state, seen)
      ? up.with({ ...gone, jumpToNextChatSeqId: 0n })
      : up,
    unreadBadgeDown: isUnreadBadgeDownReached(state, seen.newest)
      ? down.with({ ...gone, jumpToNextChatSeqId: seen.latest.msgBase?.chatSeqId })
      : down,
  });
}

function isUnreadBadgeUpReached(state: VamuxContext, { oldest, firstUnread }: SeenMsgs): boolean {
  const { visible, jumpToNextChatSeqId } = state.uiMessagePage.unreadBadgeUp;
  if (!visible) return false;
  if (seqIdOf(state, oldest.msgId) <= jumpToNextChatSeqId) return true;
  // Nothing of the chat has been read yet.
  if (jumpToNextChatSeqId === 0n) return getCurrentChat(state)?.oldestMsgId === oldest.msgId;
  return firstUnread !== undefined && followsRead(state, firstUnread.msgId, jumpToNextChatSeqId);
}

export function isUnreadBadgeDownReached(state: VamuxContext, newest: UiMsg): boolean {
  const { visible, jumpToNextChatSeqId } = state.uiMessagePage.unreadBadgeDown;
  return visible && seqIdOf(state, newest.msgId) > jumpToNextChatSeqId;
}

/** Messages have come into the open chat, some of them unread. */
export function unreadBadgesRaise(state: VamuxContext, newCount: bigint): VamuxContext {
  const { unreadBadgeUp: up, unreadBadgeDown: down, isMsgListFull } = state.uiMessagePage;
  const { chatUnreadCount = 0n, chatReadSeqId = 0n } = getCurrentChat(state)?.chatUnread ?? {};
  if (chatUnreadCount > 0n && isMsgListFull) {
    const unreadCount = chatUnreadCount;
    const jumpToNextChatSeqId = down.visible ? down.jumpToNextChatSeqId : chatReadSeqId;
    return messagePageChange(state, {
      unreadBadgeDown: down.with({
        visible: true,
        afterOpenChat: false,
        unreadCount,
        jumpToNextChatSeqId,
      }),
      unreadBadgeUp: new VamuxContextUiMessagePageUnreadBadgeUp({ afterOpenChat: false }),
    });
  }
  const { backgroundMode, currentTab } = state.uiGlobal;
  const isAway = backgroundMode || currentTab !== UiCurrentTab.MESSAGE;
  if (!up.visible || !isAway || newCount === 0n) return state;
  const unreadCount = up.unreadCount + newCount;
  return messagePageChange(state, {
    unreadBadgeUp: up.with({ afterOpenChat: false, unreadCount }),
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
