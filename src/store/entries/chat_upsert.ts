import { UiChat, UiChatGroup, type VamuxContext } from "~/store/records";
import type { UiChatGroupPatch, UiChatPatch, UiUserPatch } from "~/store/records/patch";
import { chatsReplace } from "./unread_totals";
import {
  entriesUpsert,
  merged,
  missingMarks,
  type Patches,
  patchedIds,
  type UpsertOptions,
} from "./upsert";
import { userUpsertMany } from "./user_upsert";

export function chatUpsert(
  state: VamuxContext,
  chatId: string,
  patch: UiChatPatch,
  options?: UpsertOptions,
): VamuxContext {
  return chatUpsertMany(state, [[chatId, patch]], options);
}

export function chatUpsertMany(
  state: VamuxContext,
  patches: Patches<UiChatPatch>,
  options: UpsertOptions = {},
): VamuxContext {
  const byId = entriesUpsert(
    state.chat.byId,
    patches,
    options,
    (chatId) => new UiChat({ chatId }),
    (chat, { group, ...patch }) => {
      const changes = group ? { ...patch, group: groupMerged(chat.group, group) } : patch;
      return merged(chat, changes, options);
    },
  );
  const chatIds = patchedIds(patches);
  const next = state.with({ chat: chatsReplace(state.chat, byId, chatIds) });
  return privateChatsLink(next, chatIds);
}

export function missingChatsMark(state: VamuxContext, chatIds: readonly string[]): VamuxContext {
  const marks = missingMarks(state.chat.byId, chatIds, "chatBase");
  return chatUpsertMany(state, marks, { createIfMissing: true });
}

const noGroup = new UiChatGroup();

/** The default name is made of who is inside. For whoever no longer is, the group keeps the one that they knew. */
function groupMerged(group = noGroup, patch: UiChatGroupPatch): UiChatGroup {
  if (group.isRemoved === undefined) return group.with(patch);
  const { groupNameDefault, groupNameDefaultI18n } = group;
  return group.with({ ...patch, groupNameDefault, groupNameDefaultI18n });
}

export function chatRemoveFromStore(state: VamuxContext, chatId: string): VamuxContext {
  const byId = state.chat.byId.delete(chatId);
  return state.with({ chat: chatsReplace(state.chat, byId, [chatId]) });
}

/** Tells the stored users which chat is my private one with them. */
function privateChatsLink(state: VamuxContext, chatIds: Iterable<string>): VamuxContext {
  const me = state.profile.userId;
  const links: [string, UiUserPatch][] = [];
  for (const chatId of chatIds) {
    const members = state.chat.byId.get(chatId)?.chatBase?.privateBase;
    if (members?.minUserId === me) links.push([members.maxUserId, { privateChatId: chatId }]);
    else if (members?.maxUserId === me) links.push([members.minUserId, { privateChatId: chatId }]);
  }
  return userUpsertMany(state, links);
}
