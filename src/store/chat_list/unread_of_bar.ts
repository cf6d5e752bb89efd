import { getSettings } from "~/store/me/settings";
import type { VamuxContext } from "~/store/records";

/** What the message tab tells. Muted chats count only while no other has anything new, and in grey. */
export function unreadOfBar(state: VamuxContext) {
  const { chatTotalUnreadCount, chatTotalUnreadMuteCount } = state.chat.totalUnread;
  const muted = chatTotalUnreadCount === 0n && getSettings(state).showMutedChatUnreadBadgerInNavbar;
  return { count: Number(muted ? chatTotalUnreadMuteCount : chatTotalUnreadCount), muted };
}
