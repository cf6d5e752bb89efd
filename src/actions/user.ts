/** The signed-in member: who they are, what they may do, and what they change about themselves. */
import { ApiError, defaultApiClient, throwingApiClient } from "../api";
import type * as dto from "../dto";
import { entityCache } from "../store/entity_cache";
import { action } from "../store/event_bus";
import { getUser } from "../store/lookup";
import type { VamuxContext } from "../store/records";
import { currentState, emit, registerReducer, updateState } from "../store/store";

/** The server's answer when a right was taken away that the app still counts on. */
const RIGHTS_CHANGED = 40000010;

export class UserProfileLoadAction extends action<{
  /**
   * Called once the profile is in the store, but before the people, departments and chats named in
   * its ranges have been fetched.
   */
  onSuccess?: (profile: dto.UserProfileGetResp) => void;
  onError?: (error: unknown) => void;
}>() {}

/** The store changes when the server tells of the new record. */
export class UserBaseUpdateAction extends action<{
  /**
   * Gets the record the store holds when the action is handled, not when it was emitted, and
   * returns the whole record to send.
   */
  update: (userBase: dto.UserBase) => dto.UserBase;
  onSuccess?: () => void;
  onError?: () => void;
}>() {}

/** Loads the statuses that everybody can choose from. */
export class UserStatusDefaultListLoadAction extends action() {}

export function userReducersRegister() {
  registerReducer(UserProfileLoadAction, async ({ onSuccess, onError }) => {
    let profile: dto.UserProfileGetResp | undefined;
    try {
      profile = await throwingApiClient.userProfileGet({});
      if (!profile) throw new Error("no profile");
    } catch (error) {
      // Ends here with the store untouched, so an earlier profile stays in place.
      return onError?.(error);
    }
    updateState((state) => profileApply(state, profile));
    // `profileApply` keeps only the user's id, so the record itself has to go to the entity cache.
    entityCache.putUsers([profile.user]);
    onSuccess?.(profile);

    // Whom I let write to me and whom not, by name.
    const { collaborationRange, disallowCollaborationRange } = profile.userSetting;
    // Both lists go into one request per kind: users [a, b] allowed and [b] disallowed are fetched
    // as [a, b, b].
    const ranges = [collaborationRange, disallowCollaborationRange];
    await Promise.all([
      entityCache.fetchUsers(ranges.flatMap((range) => range.customUserIdList)),
      entityCache.fetchDepartments(ranges.flatMap((range) => range.customDepartmentIdList)),
      entityCache.fetchChats(ranges.flatMap((range) => range.customChatIdList)),
    ]);
  });

  registerReducer(UserBaseUpdateAction, async ({ update, onSuccess, onError }) => {
    const state = currentState();
    // The id is the one `profileApply` has set. When the store has no record for it, nothing is
    // sent.
    const userBase = getUser(state, state.profile.userId)?.userBase;
    if (!userBase) return;
    try {
      const answer = await throwingApiClient.userUpdate({ userBase: update(userBase) });
      if (answer) onSuccess?.();
      else onError?.();
    } catch (error) {
      if (error instanceof ApiError && error.code === RIGHTS_CHANGED) {
        // Emitted without callbacks and not awaited: `onError` below is called however the reload
        // ends.
        emit(new UserProfileLoadAction());
      }
      onError?.();
    }
  });

  registerReducer(UserStatusDefaultListLoadAction, async () => {
    const answer = await defaultApiClient.userStatusDefaultListGet({});
    // This client turns a failure into undefined; the list loaded before then stays.
    if (!answer) return;
    const statusDefaultList = answer.itemList;
    updateState((state) => state.with({ user: state.user.with({ statusDefaultList }) }));
  });
}

/**
 * Works on the state it is given and not on `currentState()`, so it builds on whatever
 * `updateState` passes in. Fields of the profile that aren't named here keep their value: a new
 * one in the server's answer reaches the store only when it is copied here too.
 */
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
