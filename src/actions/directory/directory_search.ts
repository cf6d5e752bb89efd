import { throwingApiClient } from "~/api";
import { type ListPage, listPageSize } from "~/base/list_page";
import type * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** Looks for people, groups and departments by their names. It gives the best hits alone. */
export class DirectorySearchAction extends action<
  {
    search: string;
    searchTypeList: readonly dto.GlobalSearchType[];
    /** The chat in which people's membership is wanted too. */
    chatId?: string;
  },
  ListPage<dto.GlobalNoneMsgSearchResp_Result>
>() {}

export function directorySearchReducersRegister() {
  registerReducer(DirectorySearchAction, async ({ search, searchTypeList, chatId }) => {
    const { resultList } = await throwingApiClient.globalNoneMsgSearch({
      search,
      searchTypeList: [...searchTypeList],
      chatId,
      limit: listPageSize,
    });
    entityCache.putUsers(resultList.map(({ user }) => user.user));
    entityCache.putChats(resultList.map(({ group }) => group.chat));
    entityCache.putDepartments(resultList.map(({ department }) => department.department));
    return { items: resultList, hasMore: false };
  });
}
