/*
 * Writes patches to users into the store's state and returns a new state, leaving the old one as
 * it was. Single and bulk changes, marks for missing users and departures from a chat all run
 * through one bulk upsert, which also merges each user's memberships, kept by chat id. Forgetting
 * a membership bypasses it and deletes the entry directly.
 */
import { Map as ImmutableMap } from "immutable";
import { UiChatUser, UiUser, type VamuxContext } from "~/store/records";
import type { UiChatUserPatch, UiUserPatch } from "~/store/records/patch";
import { entriesUpsert, merged, missingMarks, type Patches, type UpsertOptions } from "./upsert";

export function userUpsert(
  state: VamuxContext,
  userId: string,
  patch: UiUserPatch,
  options?: UpsertOptions,
): VamuxContext {
  return userUpsertMany(state, [[userId, patch]], options);
}

export function userUpsertMany(
  state: VamuxContext,
  patches: Patches<UiUserPatch>,
  options: UpsertOptions = {},
): VamuxContext {
  const byId = entriesUpsert(
    state.user.byId,
    patches,
    options,
    newUser,
    (user, { byChat, ...patch }) => {
      // Here byChat holds patches, not finished records, so it is merged chat by chat against what
      // is stored before it goes into the user.
      const changes = byChat
        ? { ...patch, byChat: membershipsMerged(user.byChat, byChat, options) }
        : patch;
      return merged(user, changes, options);
    },
  );
  return state.with({ user: state.user.with({ byId }) });
}

export function missingUsersMark(state: VamuxContext, userIds: readonly string[]): VamuxContext {
  const marks = missingMarks(state.user.byId, userIds, "userBase");
  return userUpsertMany(state, marks, { createIfMissing: true });
}

function newUser(userId: string): UiUser {
  return new UiUser({
    userId,
    disallowCollaborationToMe: false,
    disallowCollaborationByMe: false,
    disallowRtc: false,
    disallowDrive: false,
  });
}

function membershipsMerged(
  stored: ImmutableMap<string, UiChatUser> = ImmutableMap(),
  patches: ReadonlyMap<string, UiChatUserPatch>,
  options: UpsertOptions,
) {
  // Memberships are created whatever the caller chose for users; the caller's options only steer
  // how fields merge. Once hasLeft is set, the entry comes back unchanged, even with overwrite.
  return entriesUpsert(
    stored,
    patches,
    { createIfMissing: true },
    (chatId) => new UiChatUser({ chatId }),
    (chatUser, patch) => (chatUser.hasLeft ? chatUser : merged(chatUser, patch, options)),
  );
}

/** An answer that was on its way when they left may still have them in the chat, and changes nothing. */
export function chatMembersLeave(
  state: VamuxContext,
  chatId: string,
  userIds: readonly string[],
): VamuxContext {
  const byChat = new Map([[chatId, { chatUserBase: undefined, hasLeft: true }]]);
  const patches = userIds.map((userId) => [userId, { byChat }] as const);
  return userUpsertMany(state, patches, { createIfMissing: true, overwrite: true });
}

/** Forgets whether these users are in the chat. */
export function chatMembershipsRemove(
  state: VamuxContext,
  chatId: string,
  userIds: Iterable<string>,
): VamuxContext {
  const byId = state.user.byId.withMutations((users) => {
    for (const userId of userIds) {
      const user = users.get(userId);
      // Deleting the entry drops its hasLeft too, so a later patch for this chat starts a fresh
      // membership. Users that are unknown or have no memberships are skipped.
      if (user?.byChat) users.set(userId, user.with({ byChat: user.byChat.delete(chatId) }));
    }
  });
  return state.with({ user: state.user.with({ byId }) });
}
