/*
 * Stores the new groups and turns them round, from the chats of each group to the groups of each
 * chat. One map gathers the chats of old and new groups, and its entries become the patches for
 * chatUpsertMany.
 */
import type * as dto from "../dto";
import { chatUpsertMany } from "./chat_upsert";
import type { VamuxContext } from "./records";

/** Takes over my custom groups, and notes at each chat which of them it is in. */
export function chatCustomGroupInfoApply(
  state: VamuxContext,
  chatCustomGroupInfo: dto.ChatCustomGroupInfo,
): VamuxContext {
  const groupIds = new Map<string, string[] | undefined>();
  // Without these entries, a chat that is in no group any more would keep its old list.
  for (const { chatIdList } of state.chat.chatCustomGroupInfo.chatCustomGroupList) {
    for (const chatId of chatIdList) groupIds.set(chatId, undefined);
  }
  for (const { chatGroupId, chatIdList } of chatCustomGroupInfo.chatCustomGroupList) {
    for (const chatId of chatIdList) {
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
