/** What only a group's owner can do. The server tells all members of it. */
import { throwingApiClient } from "~/api";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

export class GroupTransferAction extends action<{ chatId: string; newOwnerId: string }>() {}
export class GroupDisbandAction extends action<{ chatId: string }>() {}

/** Makes members administrators, or takes that from them. */
export class GroupManagerUpdateAction extends action<{
  chatId: string;
  userIdList: readonly string[];
  isRemove: boolean;
}>() {}

export function groupManagementReducersRegister() {
  registerReducer(GroupTransferAction, async (request) => {
    await throwingApiClient.groupTransfer(request);
  });
  registerReducer(GroupDisbandAction, async (request) => {
    await throwingApiClient.groupDisband(request);
  });
  registerReducer(GroupManagerUpdateAction, async ({ userIdList, ...request }) => {
    await throwingApiClient.groupManagerUpdate({ ...request, userIdList: [...userIdList] });
  });
}
