/*
 * Takes messages through being sent, failing, being sent again and being deleted, and checks their
 * status, their place in the chat's list and what the viewport shows. The steps leave the state
 * they are given as it was, so a test can try several outcomes from one state, and all tests can
 * start from the shared `me` or `chat`. Pending messages come from pendingMsg and are put into the
 * store and the list by hand.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { getChat, getMsg } from "~/store/entries/lookup";
import { msgUpsert, msgUpsertMany } from "~/store/entries/msg_upsert";
import { UiMsgUpload, UiProfile, VamuxContext } from "~/store/records";
import { chatMsgListInsert, chatSetMsgListViewport } from "./msg_list";
import { pendingMsg, pendingMsgOf } from "./msg_pending";
import { msgMarkSending, msgMarkSentFailed, msgResendRestamp, msgsApplyDelete } from "./msg_status";

const create = { createIfMissing: true };
const { SENDING, SENT_FAILED, DELETED, VISIBLE } = dto.MsgStatus;
const me = new VamuxContext({ profile: new UiProfile({ userId: "me" }) });
const chat = chatUpsert(me, "c1", { oldestMsgId: undefined }, create);

/** Sends texts into the chat, without any server; gives their ids too. */
function send(state: VamuxContext, count: number) {
  const ids: string[] = [];
  let next = state;
  for (let i = 0; i < count; i += 1) {
    // Made from `next`, not `state`, so that each message finds the one before it at the end of
    // the chat and takes the place after it.
    const msg = pendingMsg(next, {
      chatId: "c1",
      msgType: dto.MsgType.TEXT,
      msgContent: dto.make(dto.MsgContentSchema, { body: { case: "text", value: {} } }),
    });
    next = chatMsgListInsert(msgUpsert(next, msg.msgId, msg, create), "c1", [msg.msgId]);
    ids.push(msg.msgId);
  }
  return { state: next, ids };
}
const visible = (state: VamuxContext) =>
  getChat(state, "c1")
    ?.msgListViewport?.map(({ msgId }) => msgId)
    .toArray();

test("messages sent one after another stand in that order at the end of their chat", () => {
  const before = msgUpsert(
    chat,
    "m1",
    { msgBase: dto.make(dto.MsgBaseSchema, { chatId: "c1", chatSeqId: 57n }) },
    create,
  );
  const { state, ids } = send(chatMsgListInsert(before, "c1", ["m1"]), 2);
  // Both keep 57, the sequence id of the message before them. Only their places tell them apart:
  // 57001, then 57002.
  const places = ids.map((id) => getMsg(state, id)).map((msg) => msg?.chatSeqIdClient);
  expect(places).toEqual([57001n, 57002n]);
  expect(getMsg(state, ids[1])?.msgBase).toMatchObject({ senderId: "me", chatSeqId: 57n });
  expect(
    getChat(state, "c1")
      ?.msgList?.map(({ msgId }) => msgId)
      .toArray(),
  ).toEqual(["m1", ...ids]);
});

test("a message with files shows that it is being sent", () => {
  const draft = {
    chatId: "c1",
    msgType: dto.MsgType.IMAGE,
    msgContent: dto.emptyOf(dto.MsgContentSchema),
  };
  const uploadList = [new UiMsgUpload({ uploadId: "0" })];
  // One upload is enough to start as SENDING. An empty uploadList counts as no files, and the
  // message starts as VISIBLE.
  expect(pendingMsg(chat, { ...draft, uploadList }).msgBase?.msgStatus).toBe(SENDING);
  expect(pendingMsg(chat, { ...draft, uploadList: [] }).msgBase?.msgStatus).toBe(VISIBLE);
});

test("only a message from me confirms the one I am sending", () => {
  const { state, ids } = send(chat, 1);
  const msgIdClient = ids[0];
  const from = (senderId: string) =>
    pendingMsgOf(state, dto.make(dto.MsgBaseSchema, { msgIdClient, senderId }))?.msgId;
  expect(from("me")).toBe(msgIdClient);
  expect(from("bob")).toBeUndefined();

  const confirmed = msgUpsert(
    me,
    "m1",
    { msgBase: dto.make(dto.MsgBaseSchema, { senderId: "me" }) },
    create,
  );
  // "m1" didn't come from pendingMsg and waits for no confirmation, so naming it as msgIdClient
  // finds nothing, even with me as the sender.
  const forged = dto.make(dto.MsgBaseSchema, { msgIdClient: "m1", senderId: "me" });
  expect(pendingMsgOf(confirmed, forged)).toBeUndefined();
});

// Timers and failures can come late: SENT_FAILED holds against msgMarkSending, and DELETED holds
// against both functions.
test.each([
  ["no answer after a second", VISIBLE, msgMarkSending, SENDING],
  ["a late timer after a failure", SENT_FAILED, msgMarkSending, SENT_FAILED],
  ["a failure", SENDING, msgMarkSentFailed, SENT_FAILED],
  ["a late timer after its deletion", DELETED, msgMarkSending, DELETED],
  ["a late failure after its deletion", DELETED, msgMarkSentFailed, DELETED],
])("the status of a message: %s", (_, before, mark, after) => {
  const msgBase = dto.make(dto.MsgBaseSchema, { msgStatus: before });
  const state = msgUpsert(me, "m1", { msgBase }, create);
  expect(getMsg(mark(state, "m1"), "m1")?.msgBase?.msgStatus).toBe(after);
  // toBe compares identity: for an unknown id the very same state comes back, and no entry is
  // made.
  expect(mark(state, "unknown")).toBe(state);
});

test("a failed message is sent again from the end of its chat, which comes into view", () => {
  // In the empty chat the 45 texts take the places 1 to 45, so the first one moves to 46 when it
  // is sent again.
  const { state, ids } = send(chat, 45);
  const [first = ""] = ids;
  expect(msgResendRestamp(state, first)).toBe(state); // it hasn't failed

  const next = msgResendRestamp(msgMarkSentFailed(state, first), first);
  expect(getMsg(next, first)).toMatchObject({
    chatSeqIdClient: 46n,
    msgBase: { msgStatus: VISIBLE },
  });
  // Still 45, as the message leaves its old spot before it goes in at the end. Otherwise it would
  // be listed twice.
  expect(getChat(next, "c1")?.msgList?.size).toBe(45);
  // The view holds 30 messages: the last 29 of the others, then the one sent again.
  expect(visible(next)).toEqual([...ids.slice(-29), first]);
});

test("deleted messages lose their content and leave the screen to those that follow", () => {
  const { state, ids } = send(chat, 6);
  const list = getChat(state, "c1")?.msgList;
  // The page shows the messages 1 to 3 of 0 to 5. When 2 goes, two are left, and one step beyond 3
  // brings in 4.
  const open = list ? chatSetMsgListViewport(state, "c1", list.slice(1, 4)) : state;
  const next = msgsApplyDelete(open, "c1", [...ids.slice(2, 3), "unknown"]);
  expect(visible(next)).toEqual([ids[1], ids[3], ids[4]]);
  expect(getMsg(next, ids[2])).toMatchObject({
    msgContent: undefined,
    msgBase: { msgStatus: DELETED, msgType: dto.MsgType.UNKNOWN_MSG },
  });
  // Message 0 stood above the page, so the page keeps its three messages although their indexes in
  // the list drop by one.
  expect(visible(msgsApplyDelete(open, "c1", ids.slice(0, 1)))).toEqual(ids.slice(1, 4));
  // With the whole page gone there is no message left to start from, so the view falls back to the
  // end of the chat.
  expect(visible(msgsApplyDelete(open, "c1", ids.slice(1, 4)))).toEqual([ids[0], ids[4], ids[5]]);
  expect(visible(msgsApplyDelete(state, "c1", ids.slice(2, 3)))).toBeUndefined(); // never opened
});

test("what comes into view never spans a place where messages are missing", () => {
  // 7, 8 and 9 follow one another, but no run covers the ids between 9 and 57, so that step counts
  // as a gap.
  const received = [7n, 8n, 9n, 57n].map((chatSeqId) => {
    const msgBase = dto.make(dto.MsgBaseSchema, { chatId: "c1", chatSeqId });
    return [`m${chatSeqId}`, { msgBase }] as const;
  });
  const msgIds = received.map(([msgId]) => msgId);
  const before = chatMsgListInsert(msgUpsertMany(chat, received, create), "c1", msgIds);
  const { state, ids } = send(before, 1);
  const [failed = ""] = ids;
  // The failed message carries the sequence id 57 as well, so it is joined to "m57", and the view
  // stops there instead of reaching back to "m9".
  expect(visible(msgResendRestamp(msgMarkSentFailed(state, failed), failed))).toEqual([
    "m57",
    failed,
  ]);

  const list = getChat(state, "c1")?.msgList;
  const open = list ? chatSetMsgListViewport(state, "c1", list.take(3)) : state;
  // One place is free after "m9", but "m57" lies beyond the gap and doesn't move up. That 7 and 9
  // are two apart doesn't matter, as pageRefill only checks the steps after the last message left.
  expect(visible(msgsApplyDelete(open, "c1", ["m8"]))).toEqual(["m7", "m9"]);
  expect(visible(msgsApplyDelete(open, "c1", ["m9"]))).toEqual(["m7", "m8"]);
});
