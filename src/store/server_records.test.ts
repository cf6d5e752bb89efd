/*
 * Runs `chatsApply` on a chat with nested records and checks where each one lands, that a repeat
 * changes nothing, and whose unread count wins.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { chatUpsert } from "./entries/chat_upsert";
import { getChat, getDepartment, getOrg, getUser } from "./entries/lookup";
import { UiProfile, VamuxContext } from "./records";
import { UiChatListTabType } from "./records/tabs";
import { chatsApply } from "./server_records";

const me = new VamuxContext({ profile: new UiProfile({ userId: "me" }) });

/**
 * Department and organisation are stored under the ids in `userBase`, so those must be present.
 */
const ann = {
  userId: "ann",
  userBase: { userBaseVersion: 1n, departmentId: "d1", orgId: "o1" },
  departmentBase: { departmentBaseVersion: 1n, departmentName: "Sales" },
  orgBase: { orgBaseVersion: 1n },
};
/**
 * Ann appears twice, as sender and as peer, but only the sender carries the membership. The peer's
 * empty list must not wipe it out.
 */
const chat = dto.make(dto.ChatSchema, {
  chatId: "c1",
  chatBase: { chatBaseVersion: 1n, privateBase: { minUserId: "ann", maxUserId: "me" } },
  chatUserBase: { chatUserBaseVersion: 1n },
  chatUnread: { chatUnreadCount: 5n },
  chatLatestMsg: {
    msg: { msgId: "m1", msgBase: { msgBaseVersion: 1n, chatId: "c1", chatSeqId: 9n } },
    sender: { ...ann, chatUserList: [{ chatId: "c1" }] },
  },
  private: { user: ann },
});

test("a chat brings its peer, department, organisation and latest message, once", () => {
  const state = chatsApply(me, [chat]);
  expect(getUser(state, "ann")?.privateChatId).toBe("c1");
  expect(getUser(state, "ann")?.byChat?.has("c1")).toBe(true);
  expect(getDepartment(state, "d1")?.departmentBase?.departmentName).toBe("Sales");
  expect(getOrg(state, "o1")).toBeDefined();
  expect(getChat(state, "c1")?.msgList?.last()?.msgId).toBe("m1");
  const list = state.uiMessagePage.tabs.get(UiChatListTabType.message)?.chatList;
  expect(list?.map(({ chatId }) => chatId).toArray()).toEqual(["c1"]);

  // The very same state must come back, so that views see no change.
  expect(chatsApply(state, [chat])).toBe(state);
});

// A chat counts as known once both its `chatBase` and its unread count are stored. With `{}` the
// base is lacking, so the server's 5 replaces the pushed 1; with the base stored, the 1 stays.
test.each([
  ["a new chat", undefined, 5n],
  ["a chat that only a push has told of", {}, 5n],
  ["a known chat, whose count the pushes keep", { chatBase: chat.chatBase }, 1n],
])("the unread count of %s", (_, stored, count) => {
  const chatUnread = dto.make(dto.ChatUnreadSchema, { chatUnreadCount: 1n });
  const before = stored
    ? chatUpsert(me, "c1", { ...stored, chatUnread }, { createIfMissing: true })
    : me;
  const state = chatsApply(before, [chat]);
  expect(getChat(state, "c1")?.chatUnread?.chatUnreadCount).toBe(count);
  // The total must follow the replacement: going from 1 to 5 gives 5, not 6.
  expect(state.chat.totalUnread.chatTotalUnreadCount).toBe(count);
});
