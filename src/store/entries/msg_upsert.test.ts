/*
 * Checks what survives when the server's version of a message meets the one stored here: its
 * place, its client id and the text of a recalled message. It also checks that storing messages
 * raises the highest place known to their chat, and that repeats leave the state untouched.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { UiProfile, VamuxContext } from "~/store/records";
import { UiMsgPatch } from "~/store/records/patch";
import { getChat, getMsg } from "./lookup";
import { msgUpsert, msgUpsertMany } from "./msg_upsert";

const create = { createIfMissing: true };
const me = new VamuxContext({ profile: new UiProfile({ userId: "me" }) });
const msg = (msgBase: object, content = "") =>
  UiMsgPatch.fromMsg(
    dto.make(dto.MsgSchema, {
      msgBase: { chatId: "c1", ...msgBase },
      msgContent: { msgContentVersion: 1n, body: { case: "text", value: { content } } },
    }),
  );

test("a message keeps the place it was given on this device", () => {
  // No place is stored yet, so it comes from the sequence id: 4 * 1000 = 4000.
  const news = msg({ msgBaseVersion: 1n, chatSeqId: 4n });
  const place = (state: VamuxContext) => getMsg(state, "m1")?.chatSeqIdClient;
  expect(place(msgUpsert(me, "m1", news, create))).toBe(4000n);

  // The message already stands at 4003, between 4000 and 5000, and must not jump to 4000 when the
  // server's copy arrives.
  const pending = msgUpsert(me, "m1", { chatSeqIdClient: 4003n }, create);
  expect(place(msgUpsert(pending, "m1", news))).toBe(4003n);
});

test("it keeps its client id, which the server doesn't always repeat", () => {
  const sent = msgUpsert(me, "m1", msg({ msgBaseVersion: 1n, msgIdClient: "x:1" }), create);
  // The greater version replaces the whole `msgBase`, so the client id has to be copied into the
  // new one first.
  const next = msgUpsert(sent, "m1", msg({ msgBaseVersion: 2n, chatSeqId: 1n }));
  expect(getMsg(next, "m1")?.msgBase).toMatchObject({ msgIdClient: "x:1", msgBaseVersion: 2n });
});

test("a chat learns its highest place from a page of messages, and is created for it", () => {
  // The highest stands in the middle, so taking the last message instead of the maximum would give
  // 6000 and fail.
  const page = new Map([5n, 7n, 6n].map((chatSeqId) => [`m${chatSeqId}`, msg({ chatSeqId })]));
  const state = msgUpsertMany(me, page, create);
  expect(getChat(state, "c1")?.maxChatSeqIdClient).toBe(7000n);
  expect(msgUpsertMany(state, page, create)).toBe(state);
  // 1 * 1000 lies below the known 7000, so the chat gets no patch and its slice stays the same
  // object.
  expect(msgUpsert(state, "m1", msg({ chatSeqId: 1n }), create).chat).toBe(state.chat);
});

test("what I recalled keeps its text here when the server repeats the recall", () => {
  const recalled = { msgStatus: dto.MsgStatus.RECALLED, senderId: "me" };
  const state = msgUpsert(me, "m1", msg({ msgBaseVersion: 1n, ...recalled }, "hi"), create);
  // With `overwrite`, an undefined `msgContent` would clear the text, but a repeated recall of my
  // own message returns the stored one before any merging.
  const repeated = { ...msg({ msgBaseVersion: 2n, ...recalled }), msgContent: undefined };
  expect(msgUpsert(state, "m1", repeated, { overwrite: true })).toBe(state);
});
