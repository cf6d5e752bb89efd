/** The signed-in member: who they are, what they may do, and what they change about themselves. */

import { untilLoaded } from "~/actions/connected";
import { versionedChange } from "~/actions/versioned_change";
import { defaultApiClient, throwingApiClient } from "~/api";
import { Refusal } from "~/base/refusal";
import type * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { getUser } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import type { OwnRecords, VamuxContext } from "~/store/records";
import { currentState, registerReducer, updateState } from "~/store/store";

export class UserProfileLoadAction extends action() {}

/** The store changes when the server tells of the new record. */
export class UserBaseUpdateAction extends action<{
  update: (userBase: dto.UserBase) => dto.UserBase;
}>() {}

/** Loads the statuses that everybody can choose from. */
export class UserStatusDefaultListLoadAction extends action() {}

export function userReducersRegister() {
  registerReducer(
    UserProfileLoadAction,
    untilLoaded(async () => {
      const profile = await profileLoad();
      if (profile) await rangesFetch(profile.userSetting);
      return profile;
    }),
  );

  registerReducer(UserBaseUpdateAction, ({ update }) =>
    ownRecordsChange(({ userBase }) => ({ userBase: update(userBase) })),
  );

  registerReducer(
    UserStatusDefaultListLoadAction,
    untilLoaded(async () => {
      const answer = await defaultApiClient.userStatusDefaultListGet({});
      if (answer) updateState((state) => statusDefaultListSet(state, answer.itemList));
      return answer;
    }),
  );
}

/**
 * Changes what the server keeps about me. Only a record that becomes another one is sent. The store follows
 * when the server tells of it.
 */
export function ownRecordsChange(change: (mine: OwnRecords) => Partial<OwnRecords>): Promise<void> {
  const send = async () => {
    const state = currentState();
    const { userId, userSetting } = state.profile;
    const userBase = getUser(state, userId)?.userBase;
    // A record that isn't loaded yet would go out without all that lies in it.
    if (!userBase || !userSetting) throw new Refusal();
    const changed = change({ userBase, userSetting });
    const request = {
      userBase: changed.userBase === userBase ? undefined : changed.userBase,
      userSetting: changed.userSetting === userSetting ? undefined : changed.userSetting,
    };
    if (request.userBase || request.userSetting) await throwingApiClient.userUpdate(request);
  };
  return versionedChange("me", send, profileLoad);
}

let loads = 0;
let latestApplied = 0;

async function profileLoad(): Promise<dto.UserProfileGetResp | undefined> {
  const load = ++loads;
  const profile = await defaultApiClient.userProfileGet({});
  if (!profile) return undefined;
  // An answer that was overtaken would bring back what I have changed since.
  if (load > latestApplied) {
    latestApplied = load;
    updateState((state) => profileApply(state, profile));
  }
  entityCache.putUsers([profile.user]);
  return profile;
}

function statusDefaultListSet(
  state: VamuxContext,
  statusDefaultList: readonly dto.UserSetting_UserStatusItem[],
): VamuxContext {
  return state.with({ user: state.user.with({ statusDefaultList }) });
}

/** Whom I let write to me and whom not, by name. */
async function rangesFetch({
  collaborationRange,
  disallowCollaborationRange,
}: dto.UserSetting): Promise<void> {
  const ranges = [collaborationRange, disallowCollaborationRange];
  await Promise.all([
    entityCache.fetchUsers(ranges.flatMap((range) => range.customUserIdList)),
    entityCache.fetchDepartments(ranges.flatMap((range) => range.customDepartmentIdList)),
    entityCache.fetchChats(ranges.flatMap((range) => range.customChatIdList)),
  ]);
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
