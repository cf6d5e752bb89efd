/*
 * Replaces my custom groups and keeps the chats in step with them. chatCustomGroupsTake is the way
 * in for what the server sends: it turns down older versions, has chatCustomGroupInfoApply store
 * the rest, and then settles which group is shown.
 */
import type * as dto from "~/dto";
import { chatUpsertMany } from "~/store/entries/chat_upsert";
import type { VamuxContext } from "~/store/records";
import { chatCustomGroupSelect } from "./chat_list_tabs";

/** Takes over my custom groups, and notes at each chat which of them it is in. */
export function chatCustomGroupInfoApply(
  state: VamuxContext,
  chatCustomGroupInfo: dto.ChatCustomGroupInfo,
): VamuxContext {
  // Undefined marks a chat that was in a group before. It stays so unless a new group names the
  // chat, and then clears its list.
  const groupIds = new Map<string, string[] | undefined>();
  for (const { chatIdList } of state.chat.chatCustomGroupInfo.chatCustomGroupList) {
    for (const chatId of chatIdList) groupIds.set(chatId, undefined);
  }
  for (const { chatGroupId, chatIdList } of chatCustomGroupInfo.chatCustomGroupList) {
    for (const chatId of chatIdList) {
      // Groups are added in the order of the new list, so a chat in a and b gets a first.
      groupIds.set(chatId, [...(groupIds.get(chatId) ?? []), chatGroupId]);
    }
  }
  const patches = Array.from(
    groupIds,
    ([chatId, belongToGroupIdList]) => [chatId, { belongToGroupIdList }] as const,
  );
  const next = state.with({ chat: state.chat.with({ chatCustomGroupInfo }) });
  return chatUpsertMany(next, patches, { createIfMissing: true });
}

/** Shows the groups as the server has them. One that I deleted elsewhere leaves the screen. */
export function chatCustomGroupsTake(
  state: VamuxContext,
  info: dto.ChatCustomGroupInfo,
): VamuxContext {
  const { chatCustomGroupInfoVersion } = state.chat.chatCustomGroupInfo;
  // An equal version is applied again: with 5 known, 4 is dropped and 5 is taken.
  if (info.chatCustomGroupInfoVersion < chatCustomGroupInfoVersion) return state;
  const shownId = state.uiMessagePage.currentChatCustomGroupId;
  const isThere = info.chatCustomGroupList.some(({ chatGroupId }) => chatGroupId === shownId);
  const next = chatCustomGroupInfoApply(state, info);
  // The selection is made on the state that has the new groups, with none chosen if the shown one
  // is gone.
  return chatCustomGroupSelect(next, isThere ? shownId : undefined);
}
