/*
 * Checks what goes when a group is removed: its record, its share of the unread totals, my
 * membership, its place in the lists and its being the current chat. Both tests take groups in as
 * server records and end my membership with groupMembersLeave before the removal, because
 * chatRemove acts only on a group that has isRemoved set.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { getChat, getUser } from "~/store/entries/lookup";
import { userUpsert } from "~/store/entries/user_upsert";
import { chatOpen } from "~/store/messages/chat_open";
import { UiProfile, VamuxContext } from "~/store/records";
import { chatsApply } from "~/store/server_records";
import { chatCustomGroupInfoApply } from "./chat_custom_group";
import { groupMembersLeave } from "./chat_notices";
import { chatRemove } from "./chat_remove";

const me = new VamuxContext({ profile: new UiProfile({ userId: "me" }) });

/**
 * chatUserBase makes me a member; without it the chat would not be put into the lists.
 */
const group = (chatId: string, unread: bigint) =>
  dto.make(dto.ChatSchema, {
    chatId,
    chatBase: { chatBaseVersion: 1n, chatType: dto.ChatType.GROUP },
    chatUserBase: { chatUserBaseVersion: 1n },
    chatUnread: { chatUnreadCount: unread },
  });

test("a group that is over for me goes, and its unread messages go out of the totals", () => {
  let state = userUpsert(me, "me", {}, { createIfMissing: true });
  // c1 is opened here so that the end of the test can see it closed.
  state = chatOpen(chatsApply(state, [group("c1", 3n), group("c2", 2n)]), "c1");
  expect(state.chat.totalUnread.chatTotalUnreadCount).toBe(5n);
  // isRemoved is still undefined, so chatRemove hands back the very same state.
  expect(chatRemove(state, "c1"), "I am still in it").toBe(state);

  state = chatRemove(groupMembersLeave(state, "c1", ["me"], dto.GroupQuitSource.BY_REMOVE), "c1");
  expect(getChat(state, "c1")).toBeUndefined();
  expect(state.chat.totalUnread.chatTotalUnreadCount).toBe(2n);
  expect([...(getUser(state, "me")?.byChat?.keys() ?? [])]).toEqual(["c2"]);
  const listed = [...state.uiMessagePage.tabs.values()].flatMap(
    ({ chatList }) => chatList?.toArray() ?? [],
  );
  expect(listed.map(({ chatId }) => chatId)).toEqual(["c2"]);
  expect(state.uiMessagePage.currentChatId).toBeUndefined();
});

test("when I am back in a group that I had removed, it counts in my custom groups again", () => {
  const chatCustomGroupList = [{ chatGroupId: "work", chatIdList: ["c1"] }];
  const work = dto.make(dto.ChatCustomGroupInfoSchema, { chatCustomGroupList });
  const unreadAtWork = (state: VamuxContext) => state.chat.chatCustomGroupTotalUnread.get("work");

  let state = chatsApply(chatCustomGroupInfoApply(me, work), [group("c1", 3n)]);
  expect(unreadAtWork(state)).toBe(3n);
  // The custom group still names c1 after this, so its total falls from 3n to 0n and picks up the
  // 2n when c1 comes back.
  state = chatRemove(groupMembersLeave(state, "c1", ["me"], dto.GroupQuitSource.BY_REMOVE), "c1");
  expect(unreadAtWork(state)).toBe(0n);
  expect(unreadAtWork(chatsApply(state, [group("c1", 2n)]))).toBe(2n);
});
