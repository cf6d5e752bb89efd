import { throwingApiClient } from "~/api";
import type { ListPage } from "~/base/list_page";
import type * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

const COUNT = 30n;

/** Gets the first thirty of my groups: those that I made, that I manage, or that I have just joined. */
export class MyGroupsLoadAction extends action<
  { role: "isOwner" | "isManager" | "isMemberOnly" },
  ListPage<dto.Chat>
>() {}

export function myGroupsReducersRegister() {
  registerReducer(MyGroupsLoadAction, async ({ role }) => {
    const { resultList } = await throwingApiClient.groupSearch({ [role]: true, limit: COUNT });
    const items = resultList.map(({ chat }) => chat);
    entityCache.putChats(items);
    return { items, hasMore: false };
  });
}
