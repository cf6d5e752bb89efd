/** What notices tell of chats and their members. Chats that aren't stored stay unknown. */
import * as dto from "~/dto";
import { chatUpsert, chatUpsertMany } from "~/store/entries/chat_upsert";
import { sidebarChange } from "~/store/entries/message_page";
import {
  chatMembershipsRemove,
  chatMembersLeave,
  userUpsertMany,
} from "~/store/entries/user_upsert";
import type { VamuxContext } from "~/store/records";
import { setFields, UiChatPatch } from "~/store/records/patch";
import { chatListTabsRefresh } from "./chat_list_tabs";

export function chatUpdateTake(
  state: VamuxContext,
  { chat }: dto.MsgChatUpdateNotify,
): VamuxContext {
  // The rest of the record is how its sender sees the chat.
  const { chatBase, chatInfo, group } = UiChatPatch.fromChat(chat);
  const next = chatUpsert(state, chat.chatId, { chatBase, chatInfo, group });
  return chatListTabsRefresh(next, [chat.chatId]);
}

/** Memberships of any users in any chats, and my own settings for chats. */
export function chatUsersTake(
  state: VamuxContext,
  { itemList }: dto.MsgChatUserUpdateNotify,
): VamuxContext {
  const mine = itemList.filter(({ userId }) => userId === state.profile.userId);
  const chats = mine.map(
    (item) => [item.chatId, setFields(item, "chatUserBase", "chatUserInfo")] as const,
  );
  const users = itemList
    .filter((item) => dto.isSet(item, "chatUserBase"))
    .map(({ userId, chatId, chatUserBase }) => {
      return [userId, { byChat: new Map([[chatId, { chatUserBase }]]) }] as const;
    });
  const next = userUpsertMany(chatUpsertMany(state, chats), users);
  return chatListTabsRefresh(
    next,
    itemList.map(({ chatId }) => chatId),
  );
}

export function chatDraftTake(
  state: VamuxContext,
  { chatId, chatDraft }: dto.MsgChatDraftUpdateNotify,
): VamuxContext {
  return chatListTabsRefresh(chatUpsert(state, chatId, { chatDraft }), [chatId]);
}

/** Lists of members load again: only the open group has any. */
export function groupMembersRefresh(state: VamuxContext, chatId: string): VamuxContext {
  if (chatId !== state.uiMessagePage.currentChatId) return state;
  const { memberChangeCount } = state.uiMessagePage.sidebar;
  return sidebarChange(state, { memberChangeCount: memberChangeCount + 1 });
}

/** I may be back, which no message in the list tells where such notices don't show. */
export function groupMembersJoin(
  state: VamuxContext,
  chatId: string,
  userIds: readonly string[],
): VamuxContext {
  const isMine = userIds.includes(state.profile.userId);
  // While I was out I heard of nobody.
  const back = isMine ? state.user.byId.keys() : userIds;
  const next = chatMembershipsRemove(groupMembersRefresh(state, chatId), chatId, back);
  if (!isMine) return next;
  return chatUpsert(next, chatId, { group: { isRemoved: undefined } });
}

/**
 * When it is disbanded or I am among them, the group is over for me: what was said in it goes, and who
 * is in it, since I hear no more of them.
 */
export function groupMembersLeave(
  state: VamuxContext,
  chatId: string,
  userIds: readonly string[],
  source: dto.GroupQuitSource,
): VamuxContext {
  const isOver =
    source === dto.GroupQuitSource.BY_DISBAND || userIds.includes(state.profile.userId);
  const told = groupMembersRefresh(state, chatId);
  if (!isOver) return chatMembersLeave(told, chatId, userIds);
  const next = chatMembershipsRemove(told, chatId, state.user.byId.keys());
  const group = { isRemoved: source };
  const placed = chatListTabsRefresh(next, [chatId]); // by the news of it, while that is there
  return chatUpsert(placed, chatId, { group, msgList: undefined, msgListViewport: undefined });
}
