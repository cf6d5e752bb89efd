/** Messages that I keep. Each is a copy, which no recall reaches. */
import { throwingApiClient } from "~/api";
import { type ListPage, listPageSize } from "~/base/list_page";
import * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** The latest first. */
export class FavoriteSearchAction extends action<{ skip: bigint }, ListPage<dto.UserFavorite>>() {}

export class FavoriteRemoveAction extends action<{ userFavoriteIdList: readonly string[] }>() {}

export function favoriteReducersRegister() {
  registerReducer(FavoriteSearchAction, async ({ skip }) => {
    const { userFavoriteList, hasMore } = await throwingApiClient.userFavoriteSearch({
      userFavoriteTypeList: [dto.UserFavoriteType.USER_FAVORITE_MSG],
      skip,
      limit: listPageSize,
    });
    const msgs = userFavoriteList.map(({ userFavoriteBase }) => userFavoriteBase.msg);
    // The rows say who wrote them and where, once that is known.
    void entityCache.fetchUsers([...new Set(msgs.map(({ senderId }) => senderId))]);
    void entityCache.fetchChats([...new Set(msgs.map(({ chatId }) => chatId))]);
    return { items: userFavoriteList, hasMore };
  });

  registerReducer(FavoriteRemoveAction, async ({ userFavoriteIdList }) => {
    await throwingApiClient.userFavoriteRemove({ userFavoriteIdList: [...userFavoriteIdList] });
  });
}
