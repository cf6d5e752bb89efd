import { versionedChange } from "~/actions/versioned_change";
import { throwingApiClient } from "~/api";
import * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { getUser } from "~/store/entries/lookup";
import { userUpsert } from "~/store/entries/user_upsert";
import { action } from "~/store/event_bus";
import type { VamuxContext } from "~/store/records";
import type { UiUserPatch } from "~/store/records/patch";
import { currentState, registerReducer, updateState } from "~/store/store";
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
    const change = async () => {
      const { friendBase, friendInfo } = getUser(currentState(), userId) ?? {};
      const notes = {
        ...(base && { friendBase: dto.change(friendBase ?? noBase, base) }),
        ...(info && { friendInfo: dto.change(friendInfo ?? noInfo, info) }),
      };
      const versions = await throwingApiClient.friendUpdate({ userId, ...notes });
      updateState((state) => notesTake(state, userId, notes, versions));
    };
    try {
      await versionedChange(`notes about ${userId}`, change, () => userLoad(userId));
    } catch (error) {
      // They may have been saved all the same.
      void entityCache.fetchUsers([userId], { force: true, fullInfo: true });
      throw error;
    }
  });
}

const noBase = dto.emptyOf(dto.FriendBaseSchema);
const noInfo = dto.emptyOf(dto.FriendInfoSchema);

/** No notice tells of what was saved. */
function notesTake(
  state: VamuxContext,
  userId: string,
  { friendBase, friendInfo }: Pick<UiUserPatch, "friendBase" | "friendInfo">,
  { friendBaseVersion, friendInfoVersion }: dto.FriendUpdateResp,
): VamuxContext {
  return userUpsert(state, userId, {
    ...(friendBase && { friendBase: dto.change(friendBase, { friendBaseVersion }) }),
    ...(friendInfo && { friendInfo: dto.change(friendInfo, { friendInfoVersion }) }),
  });
}
