/** The lists of the message tab. */
import {
  chatListNextUnreadIndex,
  chatListTabScrollIndexSet,
} from "~/store/chat_list/chat_list_tabs";
import { messagePageChange } from "~/store/entries/message_page";
import { action } from "~/store/event_bus";
import type { VamuxContext } from "~/store/records";
import { UiChatListTabType } from "~/store/records/tabs";
import { currentState, emit, registerReducer, updateState } from "~/store/store";
import { ChatCustomGroupRefreshAction } from "./chat_custom_group";

export class ChatListTabSetAction extends action<{ tabType: UiChatListTabType }>() {}
/** Scrolls the current list to its next unread chat. */
export class ChatListNextUnreadAction extends action() {}
export class ChatListScrollTopAction extends action() {}
/** The list has scrolled where it was asked to. */
export class JumpToChatClearAction extends action() {}

export function chatListReducersRegister() {
  registerReducer(ChatListTabSetAction, ({ tabType }) => {
    const before = currentState().uiMessagePage.currentChatListTab;
    updateState((state) => messagePageChange(state, { currentChatListTab: tabType }));
    const isEntered = before !== tabType && tabType === UiChatListTabType.group;
    if (isEntered) emit(new ChatCustomGroupRefreshAction());
  });
  registerReducer(ChatListNextUnreadAction, () => {
    updateState((state) => scrollTo(state, chatListNextUnreadIndex(state)));
  });
  registerReducer(ChatListScrollTopAction, () => updateState((state) => scrollTo(state, 0)));
  registerReducer(JumpToChatClearAction, () => {
    updateState((state) => messagePageChange(state, { jumpToChat: undefined }));
  });
}

function scrollTo(state: VamuxContext, index: number | undefined): VamuxContext {
  if (index === undefined) return state;
  return chatListTabScrollIndexSet(state, state.uiMessagePage.currentChatListTab, index);
}
