/*
 * Gathers what is known of a chat for its row into plain values, with fallbacks for a chat that
 * isn't stored or lacks a field.
 */
import type { ChatRowFacts } from "~/api/kept_home";
import { isChatMutedOrMinimized } from "~/store/entries/chat_predicates";
import { chatDisplayName } from "~/store/entries/display_name";
import { chatLatestMsg, getChat } from "~/store/entries/lookup";
import { getSettings } from "~/store/me/settings";
import type { VamuxContext } from "~/store/records";

export function chatRowFacts(state: VamuxContext, chatId: string): ChatRowFacts {
  const chat = getChat(state, chatId);
  const isQuiet = isChatMutedOrMinimized(chat);
  // Number is exact up to 2 ** 53, far above present times in milliseconds. Folded chats count as
  // quiet too, so isQuiet can be true while isMuted is false.
  return {
    name: chatDisplayName(state, chat),
    sentAt: Number(chatLatestMsg(state, chat)?.msgBase?.msgCreatedAt ?? 0n),
    unreadCount: Number(chat?.chatUnread?.chatUnreadCount ?? 0n),
    isQuiet,
    showsDot: isQuiet && getSettings(state).mutedChatUnreadBadger === "red_dot",
    isMuted: chat?.chatUserInfo?.isMuteNotification ?? false,
    isPinned: chat?.chatUserInfo?.isStickOnTop ?? false,
    isDealLater: chat?.chatUserInfo?.isDealLater ?? false,
  };
}
