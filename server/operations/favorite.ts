/*
 * Keeps a member's favorites in a map on the member, under ids made when they are added, and reads
 * them back by id or page by page.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { sliceOf } from "../world/paging";

export const favoriteOperations = {
  /** Keeps the message as it is now. */
  userFavoriteAdd({ world, me }, { msg: { msgId } }) {
    const { base, content } = world.msgFor(me, msgId);
    const { msgType, msgCreatedAt, chatId, senderId } = base;
    // The id is new for each call, so adding the same message twice makes two favorites.
    const userFavoriteId = world.newId();
    const favorite = dto.make(dto.UserFavoriteSchema, {
      userFavoriteId,
      userFavoriteBase: {
        userFavoriteBaseVersion: world.newVersion(),
        userId: me.id,
        userFavoriteType: dto.UserFavoriteType.USER_FAVORITE_MSG,
        msg: { msgId, msgType, msgContent: content, msgCreatedAt, chatId, senderId },
      },
    });
    me.favorites.set(userFavoriteId, favorite);
    return { userFavoriteId };
  },

  userFavoriteRemove({ me }, { userFavoriteIdList }) {
    // Deleting an id that isn't there does nothing, so repeated removals succeed.
    for (const id of userFavoriteIdList) me.favorites.delete(id);
    return {};
  },

  userFavoriteGet: ({ me }, { userFavoriteIdList }) => ({
    userFavoriteList: userFavoriteIdList.flatMap((id) => me.favorites.get(id) ?? []),
  }),

  /** The latest first. */
  userFavoriteSearch({ me }, { skip, limit }) {
    // A Map iterates in the order of insertion, so reversing its values puts the newest first.
    // This must happen before slicing.
    const favorites = [...me.favorites.values()].reverse();
    const { items, paging } = sliceOf(favorites, { skip, limit });
    return { userFavoriteList: items, ...paging };
  },
} satisfies Operations;
