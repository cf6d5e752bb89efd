import { versionedChange } from "~/actions/versioned_change";
import { throwingApiClient } from "~/api";
import * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { getUser } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import { currentState, registerReducer } from "~/store/store";
import { userLoad } from "./user_card";

/** Changes what I noted about someone. What isn't named stays as it is. */
export class FriendUpdateAction extends action<{
  userId: string;
  base?: Partial<Pick<dto.FriendBase, "friendRemark" | "isStarFriend">>;
  info?: Partial<Pick<dto.FriendInfo, "friendIntro" | "friendIntroImageList">>;
}>() {}

export function friendReducersRegister() {
  registerReducer(FriendUpdateAction, async ({ userId, base, info }) => {
    // Each record goes out whole, and without the person's own an empty one would wipe what I noted before.
    if (!getUser(currentState(), userId)?.userInfo) await userLoad(userId);
    const send = () => {
      const { friendBase, friendInfo } = getUser(currentState(), userId) ?? {};
      return throwingApiClient.friendUpdate({
        userId,
        friendBase: base && dto.change(friendBase ?? dto.emptyOf(dto.FriendBaseSchema), base),
        friendInfo: info && dto.change(friendInfo ?? dto.emptyOf(dto.FriendInfoSchema), info),
      });
    };
    try {
      await versionedChange(`notes about ${userId}`, send, () => userLoad(userId));
    } finally {
      // No notice tells of it.
      await entityCache.fetchUsers([userId], { force: true, fullInfo: true });
    }
  });
}
