import { throwingApiClient } from "~/api";
import { type ListPage, listPageSize } from "~/base/list_page";
import type * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** The members of a group by their names, page by page. */
export class GroupMemberSearchAction extends action<
  {
    chatId: string;
    search: string;
    /** Only members with one of these roles. */
    groupRoleList?: readonly dto.GroupRole[];
    /** Only those from other departments than the group's, or than mine where it has none. */
    onlyExternalDepartment?: boolean;
    onlyBanned?: boolean;
    skip: bigint;
    limit?: bigint;
  },
  ListPage<dto.ChatUserSearchResp_Result>
>() {}

export function groupMemberSearchReducersRegister() {
  registerReducer(GroupMemberSearchAction, groupMembersFind);
}

/** The same for other handlers. */
export async function groupMembersFind(wanted: GroupMemberSearchAction) {
  const { groupRoleList = [], limit = listPageSize, ...request } = wanted;
  const { resultList: items, hasMore } = await throwingApiClient.chatUserSearch({
    ...request,
    groupRoleList: [...groupRoleList],
    limit,
  });
  entityCache.putUsers(items.map(({ user }) => user));
  return { items, hasMore };
}
