/** The lists of the message tab. */
import { defaultApiClient as api } from "../api";
import * as dto from "../dto";
import { chatCustomGroupInfoApply } from "../store/chat_custom_group";
import {
  chatCustomGroupSelect,
  chatListNextUnreadIndex,
  chatListTabExtend,
  chatListTabScrollIndexSet,
} from "../store/chat_list_tabs";
import { UiChatListTabType } from "../store/enums";
import { action } from "../store/event_bus";
import { messagePageChange } from "../store/message_page";
import type { VamuxContext } from "../store/records";
import { currentState, emit, registerReducer, updateState } from "../store/store";

export class ChatListTabSetAction extends action<{ tabType: UiChatListTabType }>() {}
/** Draws more chats of a list. */
export class ChatListTabExtendAction extends action<{ tabType: UiChatListTabType }>() {}
/** Scrolls the current list to its next unread chat. */
export class ChatListNextUnreadAction extends action() {}
export class ChatListScrollTopAction extends action() {}
/** The list has scrolled where it was asked to. */
export class JumpToChatClearAction extends action() {}

/** Shows one of my custom groups in the group tab, or none. */
export class ChatCustomGroupSelectAction extends action<{ chatGroupId?: string }>() {}
/** Asks the server whether my custom groups have changed. */
export class ChatCustomGroupRefreshAction extends action() {}

export function chatListReducersRegister() {
  registerReducer(ChatListTabSetAction, ({ tabType }) => {
    const before = currentState().uiMessagePage.currentChatListTab;
    updateState((state) => messagePageChange(state, { currentChatListTab: tabType }));
    const isEntered = before !== tabType && tabType === UiChatListTabType.group;
    if (isEntered) emit(new ChatCustomGroupRefreshAction());
  });
  registerReducer(ChatListTabExtendAction, ({ tabType }) => {
    updateState((state) => chatListTabExtend(state, tabType));
  });
  registerReducer(ChatListNextUnreadAction, () => {
    updateState((state) => scrollTo(state, chatListNextUnreadIndex(state)));
  });
  registerReducer(ChatListScrollTopAction, () => updateState((state) => scrollTo(state, 0)));
  registerReducer(JumpToChatClearAction, () => {
    updateState((state) => messagePageChange(state, { jumpToChat: undefined }));
  });

  registerReducer(ChatCustomGroupSelectAction, ({ chatGroupId }) => {
    updateState((state) => chatCustomGroupSelect(state, chatGroupId));
  });
  registerReducer(ChatCustomGroupRefreshAction, async () => {
    const { chatCustomGroupInfoVersion } = currentState().chat.chatCustomGroupInfo;
    const answer = await api.chatCustomGroupInfoGet({ chatCustomGroupInfoVersion });
    if (!answer || !dto.isSet(answer, "chatCustomGroupInfo")) return;
    updateState((state) => customGroupsRenew(state, answer.chatCustomGroupInfo));
  });
}

function scrollTo(state: VamuxContext, index: number | undefined): VamuxContext {
  if (index === undefined) return state;
  return chatListTabScrollIndexSet(state, state.uiMessagePage.currentChatListTab, index);
}

/** A group that I deleted elsewhere leaves the screen. */
function customGroupsRenew(state: VamuxContext, info: dto.ChatCustomGroupInfo): VamuxContext {
  const shownId = state.uiMessagePage.currentChatCustomGroupId;
  const isThere = info.chatCustomGroupList.some(({ chatGroupId }) => chatGroupId === shownId);
  return chatCustomGroupSelect(
    chatCustomGroupInfoApply(state, info),
    isThere ? shownId : undefined,
  );
}
