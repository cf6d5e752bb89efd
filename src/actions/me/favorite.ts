/** Messages that I keep. Each is a copy, which no recall reaches. */
import { madeOnce } from "~/actions/made_once";
import { throwingApiClient } from "~/api";
import { type ListPage, listPageSize } from "~/base/list_page";
import * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** Keeps a message as it is now. */
export class MsgFavoriteAction extends action<{ msgId: string }>() {}

/** The latest first. */
export class FavoriteSearchAction extends action<{ skip: bigint }, ListPage<dto.UserFavorite>>() {}

export class FavoriteRemoveAction extends action<{ userFavoriteIdList: readonly string[] }>() {}

const userFavoriteType = dto.UserFavoriteType.USER_FAVORITE_MSG;

export function favoriteReducersRegister() {
  registerReducer(MsgFavoriteAction, async ({ msgId }) => {
    // The wish carries the message id, so a lost answer for one message doesn't affect another. If
    // a try for message 7 got no answer, the next one first looks for its copy and sends nothing
    // when it finds one.
    await madeOnce<{ userFavoriteId: string }>(
      `favorite ${msgId}`,
      () => throwingApiClient.userFavoriteAdd({ userFavoriteType, msg: { msgId } }),
      async () => {
        const { userFavoriteList } = await favoritePage(0n);
        // A favorite has an id of its own, so the copy is recognized by the message it was made
        // from. The first page is enough for a copy just made, as the latest come first.
        return userFavoriteList.find(({ userFavoriteBase: { msg } }) => msg.msgId === msgId);
      },
    );
  });

  registerReducer(FavoriteSearchAction, async ({ skip }) => {
    const { userFavoriteList, hasMore } = await favoritePage(skip);
    const msgs = userFavoriteList.map(({ userFavoriteBase }) => userFavoriteBase.msg);
    // The rows say who wrote them and where, once that is known.
    void entityCache.fetchUsers([...new Set(msgs.map(({ senderId }) => senderId))]);
    // The set drops repeats: rows from chats a, b, a ask for a and b once. Neither fetch is
    // awaited, so the page returns without them.
    void entityCache.fetchChats([...new Set(msgs.map(({ chatId }) => chatId))]);
    return { items: userFavoriteList, hasMore };
  });

  registerReducer(FavoriteRemoveAction, async ({ userFavoriteIdList }) => {
    await throwingApiClient.userFavoriteRemove({ userFavoriteIdList: [...userFavoriteIdList] });
  });
}

/**
 * Shared by the list and the search for a lost copy, so both see the same type and order.
 */
const favoritePage = (skip: bigint) =>
  throwingApiClient.userFavoriteSearch({
    userFavoriteTypeList: [userFavoriteType],
    skip,
    limit: listPageSize,
  });
