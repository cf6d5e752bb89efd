import { versionedChange } from "~/actions/versioned_change";
import { throwingApiClient } from "~/api";
import { Refusal } from "~/base/refusal";
import * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { getUser } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import { currentState, registerReducer } from "~/store/store";

/** Changes what I noted about someone. What isn't named stays as it is. */
export class FriendUpdateAction extends action<{
  userId: string;
  base?: Partial<Pick<dto.FriendBase, "friendRemark" | "isStarFriend">>;
  info?: Partial<Pick<dto.FriendInfo, "friendIntro" | "friendIntroImageList">>;
}>() {}

export function friendReducersRegister() {
  registerReducer(FriendUpdateAction, async ({ userId, base, info }) => {
    const reload = () => entityCache.fetchUsers([userId], { force: true, fullInfo: true });
    const send = async () => {
      const user = getUser(currentState(), userId);
      // Each record goes out whole, and an empty one would wipe what I noted before.
      if (!user?.userInfo) throw new Refusal();
      const { friendBase, friendInfo } = user;
      await throwingApiClient.friendUpdate({
        userId,
        friendBase: base && dto.change(friendBase ?? dto.emptyOf(dto.FriendBaseSchema), base),
        friendInfo: info && dto.change(friendInfo ?? dto.emptyOf(dto.FriendInfoSchema), info),
      });
    };
    if (!getUser(currentState(), userId)?.userInfo) await reload();
    try {
      await versionedChange(`notes about ${userId}`, send, reload);
    } finally {
      await reload(); // no notice tells of it
    }
  });
}
