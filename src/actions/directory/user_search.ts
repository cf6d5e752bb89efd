import { throwingApiClient } from "~/api";
import { type ListPage, listPageSize } from "~/base/list_page";
import type * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** Finds people by their names, page by page. */
export class UserSearchAction extends action<
  { search: string; skip: bigint; limit?: bigint },
  ListPage<dto.UserSearchResp_Result>
>() {}

export function userSearchReducersRegister() {
  registerReducer(UserSearchAction, async ({ search, skip, limit = listPageSize }) => {
    const { resultList, size, hasMore } = await throwingApiClient.userSearch({
      search,
      skip,
      limit,
    });
    entityCache.putUsers(resultList.map(({ user }) => user));
    return { items: resultList, hasMore, next: skip + size };
  });
}
