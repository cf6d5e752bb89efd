/** How the members of the open group are listed. */
import { sidebarChange } from "~/store/entries/message_page";
import { action } from "~/store/event_bus";
import { registerReducer, updateState } from "~/store/store";

/** Members as avatars only, or with their details. */
export class GroupMemberSimpleModeToggleAction extends action() {}

export function memberListReducersRegister() {
  registerReducer(GroupMemberSimpleModeToggleAction, () => {
    updateState((state) => {
      const { groupMemberSimpleMode } = state.uiMessagePage.sidebar;
      return sidebarChange(state, { groupMemberSimpleMode: !groupMemberSimpleMode });
    });
  });
}
