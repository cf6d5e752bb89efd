/** A complaint about the open chat, while it is written. */
import { throwingApiClient } from "~/api";
import type * as dto from "~/dto";
import {
  type ChatComplainPatch,
  chatComplainPatchApply,
  sidebarChange,
} from "~/store/entries/message_page";
import { action } from "~/store/event_bus";
import { registerReducer, updateState } from "~/store/store";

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

export function chatComplainReducersRegister() {
  registerReducer(ChatComplainOptionListLoadAction, async ({ chatId }) => {
    const { optionList } = await throwingApiClient.chatComplainOptionListGet({ chatId });
    updateState((state) => {
      const next = sidebarChange(state, { chatComplainOptionList: optionList });
      return chatComplainPatchApply(next, { complainDescription: "" });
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
