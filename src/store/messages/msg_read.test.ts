/*
 * Checks the unread counts of a chat at three levels: changing the counts directly, picking out
 * the messages that matter among the visible ones, and marking visible messages as read. The last
 * runs on a chat of ten messages that is read up to the fourth.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { getChat, getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { UiProfile, VamuxContext, VamuxContextUiMessagePageUnreadBadgeUp } from "~/store/records";
import { msgsApply } from "./msg_arrival";
import { chatUnreadSet, msgReadRange, msgsRead } from "./msg_read";

const create = { createIfMissing: true };

/** "read to 5, 7 unread, 2 mentions" */
const unread = ([chatReadSeqId, chatUnreadCount, chatUnreadMentionCount]: bigint[]) =>
  dto.make(dto.ChatUnreadSchema, { chatReadSeqId, chatUnreadCount, chatUnreadMentionCount });

// The middle list holds the change in unread messages, the change in mentions and the new read
// position. Counts stop at zero, so 1 unread less 3 gives 0, and a position of 4 doesn't take the
// chat back from 5.
test.each([
  ["a message that mentions me", [5n, 7n, 2n], [1n, 1n], [5n, 8n, 3n]],
  ["three read", [5n, 7n, 2n], [-3n, -1n, 8n], [8n, 4n, 1n]],
  ["more read than were counted", [5n, 1n, 0n], [-3n, -1n, 8n], [8n, 0n, 0n]],
  ["an older position", [5n, 7n, 2n], [-1n, 0n, 4n], [5n, 6n, 2n]],
])("unread counts: %s", (_, before, [count = 0n, mentions = 0n, readTo], after) => {
  const state = chatUpsert(new VamuxContext(), "c1", { chatUnread: unread(before) }, create);
  const next = chatUnreadSet(state, "c1", count, mentions, readTo);
  expect(getChat(next, "c1")?.chatUnread).toEqual(unread(after));
});

test("of the messages I see, the oldest, the newest and the first unread one matter", () => {
  let state = new VamuxContext();
  for (const chatSeqId of [4n, 5n, 6n, 7n]) {
    const msgBase = dto.make(dto.MsgBaseSchema, { chatId: "c1", chatSeqId });
    state = msgUpsert(state, `m${chatSeqId}`, { msgBase }, create);
  }
  const badge = { visible: true, jumpToNextChatSeqId: 4n };
  const unreadBadgeUp = new VamuxContextUiMessagePageUnreadBadgeUp(badge);
  const range = (from: VamuxContext) => {
    // The ids are out of order and one isn't stored, so the result can't depend on their order or
    // on finding each of them.
    const { oldest, newest, firstUnread } = msgReadRange(from, ["m6", "m4", "gone", "m7", "m5"]);
    return [oldest?.msgId, newest?.msgId, firstUnread?.msgId];
  };
  expect(range(state)).toEqual(["m4", "m7", undefined]);
  // The first unread message is known only with the badge: its position is 4, so m5 is the first
  // one after it.
  const page = state.uiMessagePage.with({ unreadBadgeUp });
  expect(range(state.with({ uiMessagePage: page }))).toEqual(["m4", "m7", "m5"]);
});

/** I have read up to 4 of ten messages; 5 mentions me, 7 is mine. */
function halfRead() {
  const msgs = Array.from({ length: 10 }, (_, index) => {
    const chatSeqId = BigInt(index + 1);
    const mentionUserList = chatSeqId === 5n ? [{ userId: "me" }] : [];
    return dto.make(dto.MsgSchema, {
      msgId: `m${chatSeqId}`,
      msgBase: {
        msgBaseVersion: 1n,
        chatId: "c1",
        chatSeqId,
        senderId: chatSeqId === 7n ? "me" : "bob",
        isCountUnread: true,
      },
      msgContent: { body: { case: "text", value: { mentionUserList } } },
    });
  });
  const me = new VamuxContext({ profile: new UiProfile({ userId: "me" }) });
  // The counts are set after the messages have arrived, so the test starts from exactly these. The
  // five unread ones are 5, 6, 8, 9 and 10, since 7 is mine.
  return chatUpsert(msgsApply(me, msgs), "c1", { chatUnread: unread([4n, 5n, 1n]) });
}

// After m5 and m6 the messages 8, 9 and 10 remain, which makes 3. Seeing m8 alone leaves 9 and 10,
// and the mention in m5 is settled as well.
test.each([
  ["two unread ones, with more below", ["m5", "m6"], [6n, 3n, 0n]],
  ["a later one: those before it count too", ["m8"], [8n, 2n, 0n]],
  ["the newest one", ["m9", "m10"], [10n, 0n, 0n]],
  ["what I had read", ["m2", "m3"], [4n, 5n, 1n]],
])("on my screen are %s", (_, msgIds, after) => {
  const before = halfRead();
  const state = msgsRead(before, "c1", msgIds);
  expect(getChat(state, "c1")?.chatUnread).toEqual(unread(after));
  // Seeing the same messages again must give back the same state object.
  expect(msgsRead(state, "c1", msgIds)).toBe(state);
  expect(getMsg(state, msgIds[0])?.msgPropRead?.isRead).toBe(true);
});
