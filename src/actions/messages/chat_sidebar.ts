/** The sidebar of the open chat, with the complaint that may be written there. */
import { throwingApiClient } from "~/api";
import type * as dto from "~/dto";
import {
  type ChatComplainPatch,
  chatComplainPatchApply,
  sidebarChange,
  sidebarShow,
} from "~/store/entries/message_page";
import { action } from "~/store/event_bus";
import { UiChatSidebarContent } from "~/store/records/enums";
import { registerReducer, updateState } from "~/store/store";

export class SidebarCloseAction extends action() {}
/** Members as avatars only, or with their details. */
export class GroupMemberSimpleModeToggleAction extends action() {}
/** Asks the pages that list members to load them again; they take the wish back. */
export class MemberListRefreshSetAction extends action<{ shouldRefresh: boolean }>() {}

/** A complaint begins: loads the reasons to choose from. */
export class ChatComplainOptionListLoadAction extends action<
  { chatId: string },
  readonly dto.ChatComplainOption[]
>() {}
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

  registerReducer(ChatComplainOptionListLoadAction, async ({ chatId }) => {
    const { optionList } = await throwingApiClient.chatComplainOptionListGet({ chatId });
    updateState((state) => {
      const next = sidebarChange(state, { chatComplainOptionList: optionList });
      const complained = chatComplainPatchApply(next, { complainDescription: "" });
      return sidebarShow(complained, UiChatSidebarContent.ChatComplainReason);
    });
    return optionList;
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
