import { chatRemoveFromStore } from "~/store/entries/chat_upsert";
import { getChat } from "~/store/entries/lookup";
import { messagePageChange } from "~/store/entries/message_page";
import { chatMembershipsRemove } from "~/store/entries/user_upsert";
import type { VamuxContext } from "~/store/records";
import { chatCustomGroupInfoApply } from "./chat_custom_group";
import { chatRemoveFromTabs } from "./chat_list_tabs";

/** Forgets a group that is over for me. Its messages stay, since others may quote or forward them. */
export function chatRemove(state: VamuxContext, chatId: string): VamuxContext {
  if (getChat(state, chatId)?.group?.isRemoved === undefined) return state;
  let next = chatRemoveFromStore(chatRemoveFromTabs(state, chatId), chatId);
  next = chatMembershipsRemove(next, chatId, [state.profile.userId]);
  // My custom groups may go on naming it, and I may come back.
  next = chatCustomGroupInfoApply(next, state.chat.chatCustomGroupInfo);
  return chatClose(next, chatId);
}

/** No chat is the current one, if it was this. */
export function chatClose(state: VamuxContext, chatId: string): VamuxContext {
  const isCurrent = state.uiMessagePage.currentChatId === chatId;
  return isCurrent ? messagePageChange(state, { currentChatId: undefined }) : state;
}
