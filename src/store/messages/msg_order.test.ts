/*
 * Checks where my messages end up when the server's copies arrive in different orders, mixed with
 * those of others. Each case starts from two pending messages behind "60", feeds in the arrivals
 * through `msgsApply` and compares the order of the chat's list.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { getChat, getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { UiProfile, VamuxContext } from "~/store/records";
import { msgsApply } from "./msg_arrival";
import { chatMsgListInsert } from "./msg_list";
import { pendingMsg } from "./msg_pending";

const me = new VamuxContext({ profile: new UiProfile({ userId: "me" }) });

/** "60" is the message of that number in the chat. */
const msg = (number: string, mine = {}) =>
  dto.make(dto.MsgSchema, {
    msgId: number,
    msgBase: { msgBaseVersion: 1n, chatId: "c", chatSeqId: BigInt(number), ...mine },
  });

/** I write "a" and "b" after "60". */
function written() {
  let state = msgsApply(me, [msg("60")]);
  const idsByName = new Map<string, string>();
  // "b" is made from the state that already holds "a", so it gets its place behind it.
  for (const name of ["a", "b"]) {
    const draft = { chatId: "c", msgType: dto.MsgType.TEXT };
    const pending = pendingMsg(state, { ...draft, msgContent: dto.emptyOf(dto.MsgContentSchema) });
    // Until the server confirms it, a message's id is its client id. The arrivals need it to name
    // the message they confirm.
    idsByName.set(name, pending.msgId);
    state = msgUpsert(state, pending.msgId, pending, { createIfMissing: true });
    state = chatMsgListInsert(state, "c", [pending.msgId]);
  }
  return { state, idsByName };
}

test("one that comes again without its number stays where it is", () => {
  const known = msgsApply(me, [msg("60"), msg("61")]);
  const next = msgsApply(known, [msg("61", { msgBaseVersion: 2n, chatSeqId: 0n })]);
  expect(
    getChat(next, "c")
      ?.msgList?.toArray()
      .map(({ msgId }) => msgId),
  ).toEqual(["60", "61"]);
});

// In an arrival the digits are the server's number, and a letter says which of my messages it
// confirms. With "61 62a 63b" somebody else got 61, so both of mine must move behind it. With "61
// 62a" b is still unconfirmed and stays last.
test.each([
  ["nobody else writes", "61a 62b", "60 a b"],
  ["someone was faster", "61 62a 63b", "60 61 a b"],
  ["someone was faster, as I hear later", "62a 63b 61", "60 61 a b"],
  ["someone writes in between", "61a 62 63b", "60 a 62 b"],
  ["they overtake each other", "61b 62a", "60 b a"],
  ["one is still on its way", "61 62a", "60 61 a b"],
])("my messages when %s", (_, arrivals, expected) => {
  const { state, idsByName } = written();
  const msgs = arrivals.split(" ").map((arrival) => {
    // Splits before the letter: "61a" gives "61" and "a", while "61" leaves the name empty, so no
    // client id is found and the message isn't mine.
    const [number = "", name = ""] = arrival.split(/(?=[a-z])/);
    const msgIdClient = idsByName.get(name);
    return msg(number, msgIdClient && { msgIdClient, senderId: "me" });
  });
  // A confirmed message is listed under the server's id, so its letter is found through the client
  // id that it still carries.
  const nameOf = (msgId: string, next: VamuxContext) => {
    const msgIdClient = getMsg(next, msgId)?.msgBase?.msgIdClient;
    return [...idsByName].find(([, id]) => id === msgIdClient)?.[0] ?? msgId;
  };
  // The order must be the same whether the messages come in one batch or one by one.
  for (const steps of [[msgs], msgs.map((each) => [each])]) {
    const next = steps.reduce(msgsApply, state);
    const list = getChat(next, "c")?.msgList?.toArray() ?? [];
    expect(list.map(({ msgId }) => nameOf(msgId, next)).join(" ")).toBe(expected);
  }
});
