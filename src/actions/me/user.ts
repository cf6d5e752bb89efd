/** The signed-in member: who they are, what they may do, and what they change about themselves. */

import { versionedChange } from "~/actions/versioned_change";
import { defaultApiClient as api, throwingApiClient } from "~/api";
import type * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { getUser } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import type { VamuxContext } from "~/store/records";
import { currentState, registerReducer, updateState } from "~/store/store";

export class UserProfileLoadAction extends action<{
  onSuccess?: (profile: dto.UserProfileGetResp) => void;
  onError?: (error: unknown) => void;
}>() {}

/** The store changes when the server tells of the new record. */
export class UserBaseUpdateAction extends action<{
  update: (userBase: dto.UserBase) => dto.UserBase;
  onSuccess?: () => void;
  onError?: () => void;
}>() {}

/** Loads the statuses that everybody can choose from. */
export class UserStatusDefaultListLoadAction extends action() {}

export function userReducersRegister() {
  registerReducer(UserProfileLoadAction, async ({ onSuccess, onError }) => {
    let profile: dto.UserProfileGetResp;
    try {
      profile = await profileLoad();
    } catch (error) {
      return onError?.(error);
    }
    onSuccess?.(profile);

    // Whom I let write to me and whom not, by name.
    const { collaborationRange, disallowCollaborationRange } = profile.userSetting;
    const ranges = [collaborationRange, disallowCollaborationRange];
    await Promise.all([
      entityCache.fetchUsers(ranges.flatMap((range) => range.customUserIdList)),
      entityCache.fetchDepartments(ranges.flatMap((range) => range.customDepartmentIdList)),
      entityCache.fetchChats(ranges.flatMap((range) => range.customChatIdList)),
    ]);
  });

  registerReducer(UserBaseUpdateAction, async ({ update, onSuccess, onError }) => {
    const sent = versionedChange(() => userBaseSend(update), profileLoad);
    if (await sent.catch(() => undefined)) onSuccess?.();
    else onError?.();
  });

  registerReducer(UserStatusDefaultListLoadAction, async () => {
    const answer = await api.userStatusDefaultListGet({});
    if (!answer) return;
    const statusDefaultList = answer.itemList;
    updateState((state) => state.with({ user: state.user.with({ statusDefaultList }) }));
  });
}

async function profileLoad(): Promise<dto.UserProfileGetResp> {
  const profile = await throwingApiClient.userProfileGet({});
  if (!profile) throw new Error("no profile");
  updateState((state) => profileApply(state, profile));
  entityCache.putUsers([profile.user]);
  return profile;
}

async function userBaseSend(update: (userBase: dto.UserBase) => dto.UserBase) {
  const state = currentState();
  const userBase = getUser(state, state.profile.userId)?.userBase;
  return userBase && throwingApiClient.userUpdate({ userBase: update(userBase) });
}

function profileApply(state: VamuxContext, answer: dto.UserProfileGetResp): VamuxContext {
  const profile = state.profile.with({
    userId: answer.user.userId,
    userSetting: answer.userSetting,
    userSecret: answer.userSecret,
    isAdmin: answer.isAdmin,
    userDevice: answer.userDevice,
    disallowSetCollaborationRange: answer.disallowSetCollaborationRange,
    disallowRtc: answer.disallowRtc,
    disallowDrive: answer.disallowDrive,
    disallowViewDepartmentTree: answer.disallowViewDepartmentTree,
    disallowSearchUserName: answer.disallowSearchUserName,
    disallowDisableAppWatermark: answer.disallowDisableAppWatermark,
  });
  return state.with({ profile });
}
