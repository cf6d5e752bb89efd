import { throwingApiClient } from "~/api";
import { type ListPage, listPageSize } from "~/base/list_page";
import type * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** By whether it is open to all, whether I am in it, and whether others than our people are. */
export type GroupType =
  "privateGroup" | "externalGroup" | "joinedPublicGroup" | "unjoinedPublicGroup";

/** Finds my groups and those open to all by their names and members, page by page. */
export class GroupSearchAction extends action<
  {
    search: string;
    groupType?: GroupType;
    /** User ids: all of them are in the group. */
    includeMemberIdList?: readonly string[];
    skip: bigint;
    limit?: bigint;
  },
  ListPage<dto.GroupSearchResp_Result>
>() {}

export function groupSearchReducersRegister() {
  registerReducer(GroupSearchAction, async (wanted) => {
    const { search, groupType, includeMemberIdList = [], skip, limit = listPageSize } = wanted;
    const { resultList, size, hasMore } = await throwingApiClient.groupSearch({
      search,
      groupType: groupType && { [groupType]: true },
      includeMemberIdList: [...includeMemberIdList],
      skip,
      limit,
    });
    entityCache.putChats(resultList.map(({ chat }) => chat));
    return { items: resultList, hasMore, next: skip + size };
  });
}
