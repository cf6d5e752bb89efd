import { throwingApiClient } from "~/api";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** How long a ban lasts, in milliseconds: from now on, or until that moment. Until 0 it lasts for good. */
export interface BanValue {
  readonly isDuration: boolean;
  readonly value: bigint;
}

/** Keeps members from writing in a group, or without a `ban` lets them again. The server tells of it. */
export class GroupMemberBanAction extends action<{
  chatId: string;
  userIds: readonly string[];
  ban?: BanValue;
}>() {}

export function memberBanReducersRegister() {
  registerReducer(GroupMemberBanAction, async ({ chatId, userIds, ban }) => {
    const banInfo = { isBan: ban !== undefined, ...ban };
    await throwingApiClient.groupMemberBan({ chatId, userIdList: [...userIds], banInfo });
  });
}
