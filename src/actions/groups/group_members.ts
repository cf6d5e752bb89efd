import { ApiError, nobodyToAddCode, throwingApiClient } from "~/api";
import { Refusal } from "~/base/refusal";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/**
 * Brings people into a group: one by one, with their other groups, and with their departments. The reason
 * "nobody" says that all of them are members already.
 */
export class GroupMembersAddAction extends action<
  {
    chatId: string;
    userIdList: readonly string[];
    addChatIdList: readonly string[];
    addDepartmentIdList: readonly string[];
    /** For those who decide about it, where new members need that. */
    groupJoinNote: string;
  },
  { needToConfirm: boolean }
>() {}

export class GroupMembersRemoveAction extends action<{
  chatId: string;
  userIdList: readonly string[];
}>() {}

/** Takes me out of a group. Its owner may name who follows. */
export class GroupLeaveAction extends action<{ chatId: string; newOwnerId?: string }>() {}

export function groupMembersReducersRegister() {
  registerReducer(GroupMembersAddAction, async (invitation) => {
    try {
      const { needToConfirm } = await throwingApiClient.groupMemberListUpdate({
        ...invitation,
        userIdList: [...invitation.userIdList],
        addChatIdList: [...invitation.addChatIdList],
        addDepartmentIdList: [...invitation.addDepartmentIdList],
      });
      return { needToConfirm };
    } catch (error) {
      if (error instanceof ApiError && error.code === nobodyToAddCode) throw new Refusal("nobody");
      throw error;
    }
  });

  registerReducer(GroupMembersRemoveAction, async ({ chatId, userIdList }) => {
    await throwingApiClient.groupMemberListUpdate({
      chatId,
      isRemove: true,
      userIdList: [...userIdList],
    });
  });

  registerReducer(GroupLeaveAction, async (request) => {
    await throwingApiClient.groupLeave(request);
  });
}
