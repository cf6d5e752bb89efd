/** How the members of the open group are listed. */
import { sidebarChange } from "~/store/entries/message_page";
import { action } from "~/store/event_bus";
import { registerReducer, updateState } from "~/store/store";

/** Members as avatars only, or with their details. */
export class GroupMemberSimpleModeToggleAction extends action() {}
/** Asks the pages that list members to load them again; they take the wish back. */
export class MemberListRefreshSetAction extends action<{ shouldRefresh: boolean }>() {}

export function memberListReducersRegister() {
  registerReducer(GroupMemberSimpleModeToggleAction, () => {
    updateState((state) => {
      const { groupMemberSimpleMode } = state.uiMessagePage.sidebar;
      return sidebarChange(state, { groupMemberSimpleMode: !groupMemberSimpleMode });
    });
  });
  registerReducer(MemberListRefreshSetAction, ({ shouldRefresh }) => {
    updateState((state) => sidebarChange(state, { shouldRefreshMemberList: shouldRefresh }));
  });
}
