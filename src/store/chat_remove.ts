import { chatRemoveFromTabs } from "./chat_list_tabs";
import { chatRemoveFromStore } from "./chat_upsert";
import { getChat } from "./lookup";
import { messagePageChange } from "./message_page";
import type { VamuxContext } from "./records";
import { chatMembershipsRemove } from "./user_upsert";

/** Forgets a group that is over for me. Its messages stay, since others may quote or forward them. */
export function chatRemove(state: VamuxContext, chatId: string): VamuxContext {
  if (getChat(state, chatId)?.group?.isRemoved === undefined) return state;
  const next = chatRemoveFromStore(chatRemoveFromTabs(state, chatId), chatId);
  return chatClose(chatMembershipsRemove(next, chatId, [state.profile.userId]), chatId);
}

/** No chat is the current one, if it was this. */
export function chatClose(state: VamuxContext, chatId: string): VamuxContext {
  const isCurrent = state.uiMessagePage.currentChatId === chatId;
  return isCurrent ? messagePageChange(state, { currentChatId: undefined }) : state;
}
