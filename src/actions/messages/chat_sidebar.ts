/** The sidebar of the open chat, with the complaint that may be written there. */
import { defaultApiClient as api, throwingApiClient } from "~/api";
import type * as dto from "~/dto";
import { getCurrentChat } from "~/store/entries/lookup";
import {
  type ChatComplainPatch,
  chatComplainPatchApply,
  sidebarChange,
  sidebarShow,
} from "~/store/entries/message_page";
import { action } from "~/store/event_bus";
import { UiChatSidebarContent } from "~/store/records/enums";
import { currentState, registerReducer, updateState } from "~/store/store";

export class SidebarCloseAction extends action() {}
/** Members as avatars only, or with their details. */
export class GroupMemberSimpleModeToggleAction extends action() {}
/** Asks the pages that list members to load them again; they take the wish back. */
export class MemberListRefreshSetAction extends action<{ shouldRefresh: boolean }>() {}

/** Loads the reasons to choose from, and shows them. */
export class ChatComplainOptionListLoadAction extends action() {}
/** The reason whose particular ones are being chosen from. */
export class ChatComplainReasonSetAction extends action<{ reason: string }>() {}
export class ChatComplainUpdateAction extends action<{ patch: ChatComplainPatch }>() {}
/** Puts the selected messages into the complaint, in place of those before. */
export class ChatComplainMsgIdListFromSelectionAction extends action() {}
export class ChatComplainSubmitAction extends action<{
  chatId: string;
  complain: dto.ChatComplainBase;
}>() {}

export function chatSidebarReducersRegister() {
  registerReducer(SidebarCloseAction, () => {
    updateState((state) => sidebarShow(state, UiChatSidebarContent.None));
  });
  registerReducer(GroupMemberSimpleModeToggleAction, () => {
    updateState((state) => {
      const { groupMemberSimpleMode } = state.uiMessagePage.sidebar;
      return sidebarChange(state, { groupMemberSimpleMode: !groupMemberSimpleMode });
    });
  });
  registerReducer(MemberListRefreshSetAction, ({ shouldRefresh }) => {
    updateState((state) => sidebarChange(state, { shouldRefreshMemberList: shouldRefresh }));
  });

  registerReducer(ChatComplainOptionListLoadAction, async () => {
    const chatId = getCurrentChat(currentState())?.chatId;
    const answer = chatId && (await api.chatComplainOptionListGet({ chatId }));
    if (!answer) return;
    updateState((state) => {
      const next = sidebarChange(state, { chatComplainOptionList: answer.optionList });
      const complained = chatComplainPatchApply(next, { complainDescription: "" });
      return sidebarShow(complained, UiChatSidebarContent.ChatComplainReason);
    });
  });
  registerReducer(ChatComplainReasonSetAction, ({ reason }) => {
    updateState((state) => sidebarChange(state, { currentComplainReason: reason }));
  });
  registerReducer(ChatComplainUpdateAction, ({ patch }) => {
    updateState((state) => chatComplainPatchApply(state, patch));
  });
  registerReducer(ChatComplainMsgIdListFromSelectionAction, () => {
    updateState((state) => {
      const msgIdList = [...state.uiMessagePage.selectedMsgIdList];
      return chatComplainPatchApply(state, { msgIdList });
    });
  });
  registerReducer(ChatComplainSubmitAction, async ({ chatId, complain }) => {
    await throwingApiClient.chatComplain({ chatId, complain: { chatComplainBase: complain } });
  });
}
