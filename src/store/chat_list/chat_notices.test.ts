/*
 * Checks what notices about members and settings do to stored chats and to the memberships kept
 * with each user. twoGroups starts from one notice that puts two users into two groups; the tests
 * then apply a further change to that state and read back the chat, the users and the sidebar.
 */
import { List } from "immutable";
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { chatUpsertMany } from "~/store/entries/chat_upsert";
import { getChat, getUser } from "~/store/entries/lookup";
import { messagePageChange } from "~/store/entries/message_page";
import { userUpsertMany } from "~/store/entries/user_upsert";
import { UiProfile, VamuxContext } from "~/store/records";
import { chatUsersTake, groupMembersLeave } from "./chat_notices";

const create = { createIfMissing: true };

/** Ann and I learn with one notice that we are in two groups. */
function twoGroups() {
  let state = new VamuxContext({ profile: new UiProfile({ userId: "me" }) });
  state = userUpsertMany(
    state,
    new Map([
      ["me", {}],
      ["ann", {}],
    ]),
    create,
  );
  // c1 gets a list of messages, though an empty one, so that its removal can be told from never
  // having had one.
  state = chatUpsertMany(
    state,
    new Map([
      ["c1", { msgList: List() }],
      ["c2", {}],
    ]),
    create,
  );
  // Each user comes up twice in the notice, so the second membership must be added to the first
  // and not replace it.
  const itemList = ["me", "ann"].flatMap((userId) =>
    ["c1", "c2"].map((chatId) => ({ userId, chatId, chatUserBase: { chatUserBaseVersion: 1n } })),
  );
  return chatUsersTake(state, dto.make(dto.MsgChatUserUpdateNotifySchema, { itemList }));
}

const chatsOf = (state: VamuxContext, userId: string) =>
  [...(getUser(state, userId)?.byChat?.values() ?? [])]
    .flatMap(({ chatId, chatUserBase }) => (chatUserBase ? chatId : []))
    .join(" ");

test("my settings for a chat leave my membership as it was", () => {
  const state = twoGroups();
  const itemList = [{ userId: "me", chatId: "c2", chatUserInfo: { isStickOnTop: true } }];
  const next = chatUsersTake(state, dto.make(dto.MsgChatUserUpdateNotifySchema, { itemList }));
  expect(getChat(next, "c2")).toMatchObject({
    chatUserBase: { chatUserBaseVersion: 1n },
    chatUserInfo: { isStickOnTop: true },
  });
});

const { BY_SELF, BY_REMOVE, BY_DISBAND } = dto.GroupQuitSource;

// Once the group is over for me everyone loses c1, ann too, though userIds names me alone or
// nobody.
test.each([
  ["someone else leaves", ["ann"], BY_SELF, "me: c1 c2, ann: c2", undefined],
  ["I am removed", ["me"], BY_REMOVE, "me: c2, ann: c2", BY_REMOVE],
  ["the group is disbanded", [], BY_DISBAND, "me: c2, ann: c2", BY_DISBAND],
])("%s", (_, userIds, source, memberships, isRemoved) => {
  // c1 has to be the open group, since memberChangeCount goes up for that one only.
  const state = messagePageChange(twoGroups(), { currentChatId: "c1" });
  const next = groupMembersLeave(state, "c1", userIds, source);
  expect(`me: ${chatsOf(next, "me")}, ann: ${chatsOf(next, "ann")}`).toBe(memberships);
  expect(getChat(next, "c1")?.group?.isRemoved).toBe(isRemoved);
  expect(getChat(next, "c1")?.msgList === undefined).toBe(isRemoved !== undefined);
  expect(next.uiMessagePage.sidebar.memberChangeCount).toBe(1);
});
