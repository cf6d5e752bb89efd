import { throwingApiClient } from "~/api";
import { type ListPage, listPageSize } from "~/base/list_page";
import type * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** The departments and people right inside a department, page by page. */
export class DepartmentNodeSearchAction extends action<
  {
    departmentId: string;
    /** The chat in which people's membership is wanted too. */
    chatId?: string;
    skip: bigint;
  },
  ListPage<dto.DepartmentNodeSearchResp_Node>
>() {}

export function departmentNodeReducersRegister() {
  registerReducer(DepartmentNodeSearchAction, async (request) => {
    const { nodeList: items, hasMore } = await throwingApiClient.departmentNodeSearch({
      ...request,
      limit: listPageSize,
    });
    entityCache.putDepartments(items.map(({ department }) => department));
    entityCache.putUsers(items.map(({ user }) => user));
    return { items, hasMore };
  });
}
