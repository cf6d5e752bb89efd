import { getChat } from "~/store/entries/lookup";
import type { UiChat, VamuxContext } from "~/store/records";
import { UiChatListTabType } from "~/store/records/tabs";
import { chatListItemCompare } from "./chat_list_tabs";

/**
 * The chats to which I can send something, in the order of the lists, with the folded ones in their places
 * among the others.
 */
export function recentChats(state: VamuxContext): UiChat[] {
  const { message, minimize } = UiChatListTabType;
  return [message, minimize]
    .flatMap((type) => state.uiMessagePage.tabs.get(type)?.chatList?.toArray() ?? [])
    .sort(chatListItemCompare)
    .flatMap(({ chatId }) => getChat(state, chatId) ?? [])
    .filter(({ group }) => group?.isRemoved === undefined);
}
