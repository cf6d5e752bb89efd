/*
 * Checks that messages which never reached the server survive a restart and find their place again
 * among those that the server sends. A restart is played by passing the result of unsentMsgs to
 * unsentMsgsRestore on a store that knows only my profile. Arrivals are written as short strings,
 * which `msg` turns into messages and `shown` turns back into names.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { getChat, getMsg } from "~/store/entries/lookup";
import { UiProfile, VamuxContext } from "~/store/records";
import { msgsApply } from "./msg_arrival";
import { pendingMsg } from "./msg_pending";
import { msgMarkSentFailed, msgResendRestamp, msgsApplyDelete } from "./msg_status";
import { unsentMsgAdd, unsentMsgs, unsentMsgsRestore } from "./msg_unsent";
import { msgPagePlan } from "./msg_window";

const me = new VamuxContext({ profile: new UiProfile({ userId: "me" }) });

/** I write "a" and "b" after "60". */
function written() {
  let state = msgsApply(me, [msg("60")]);
  const ids: Record<string, string> = {};
  for (const name of ["a", "b"]) {
    const msgContent = dto.emptyOf(dto.MsgContentSchema);
    const pending = pendingMsg(state, { chatId: "c", msgType: dto.MsgType.TEXT, msgContent });
    ids[name] = pending.msgId;
    state = unsentMsgAdd(state, pending);
  }
  return { state, ids };
}

/** "61" is someone's message of that number in the chat, "61a" the server's copy of mine. */
function msg(arrival: string, ids: Record<string, string> = {}): dto.Msg {
  // Splits before the letter: "61a" gives the id "61" and the name "a". "60" has no name, so
  // `mine` is an empty string, and spreading it adds no fields.
  const [msgId = "", name = ""] = arrival.split(/(?=[a-z])/);
  const mine = name && { msgIdClient: ids[name], senderId: "me" };
  const msgBase = { msgBaseVersion: 1n, chatId: "c", chatSeqId: BigInt(msgId), ...mine };
  return dto.make(dto.MsgSchema, { msgId, msgBase });
}

function shown(state: VamuxContext, ids: Record<string, string>): string {
  const nameOf = (msgId: string) => Object.keys(ids).find((name) => ids[name] === msgId) ?? msgId;
  const list = getChat(state, "c")?.msgList?.toArray() ?? [];
  return list.map(({ msgId }) => nameOf(msgId)).join(" ");
}

// The events happen before the restart, the arrivals after it. An unsent message stays behind the
// one it last followed: once "a" is confirmed as 61, "b" stands after 61 and ahead of 62.
test.each([
  ["nothing has reached the server", "", "60 61", "60 a b 61"],
  ["one has reached it before", "61a", "60 61a 62", "60 61 b 62"],
  ["someone was faster", "61 62a", "60 61 62a 63", "60 61 62 b 63"],
  ["the first was sent again", "resend-a", "60 61", "60 b a 61"],
  ["one was deleted", "delete-a", "60 61", "60 b 61"],
  ["one had reached it, as I hear now", "", "60 61a 62", "60 61 b 62"],
])("after a restart, when %s", (_, events, arrivals, expected) => {
  const { state, ids } = written();
  // An empty string still splits into one empty event, which leaves the state as it is.
  const before = events.split(" ").reduce((next, event) => {
    const [act, name = ""] = event.split("-");
    const msgId = ids[name] ?? "";
    if (act === "delete") return msgsApplyDelete(next, "c", [msgId]);
    if (act === "resend") return msgResendRestamp(msgMarkSentFailed(next, msgId), msgId);
    return act ? msgsApply(next, [msg(act, ids)]) : next;
  }, state);

  // Starts from the bare `me`, so "60" is gone as well and has to arrive again.
  const restarted = unsentMsgsRestore(me, unsentMsgs(before));
  const next = msgsApply(
    restarted,
    arrivals.split(" ").map((arrival) => msg(arrival, ids)),
  );
  expect(shown(next, ids)).toBe(expected);
  // What is still unsent must come back as failed, since msgResendRestamp accepts no other status.
  for (const msgId of next.msg.unsentIds) {
    expect(getMsg(next, msgId)?.msgBase?.msgStatus).toBe(dto.MsgStatus.SENT_FAILED);
  }
});

test("what has come from the server already isn't put back", () => {
  const { state, ids } = written();
  const arrived = msgsApply(me, [msg("61a", ids), msg("62b", ids)]);
  // Both were confirmed as 61 and 62, so nothing is left to restore and the same state object
  // comes back.
  expect(unsentMsgsRestore(arrived, unsentMsgs(state))).toBe(arrived);
});

test("paging back from an unsent message leaves out none that it followed", () => {
  const next = unsentMsgsRestore(me, unsentMsgs(written().state));
  // Both messages followed 60, which isn't loaded after the restart. Beginning at 61 keeps 60
  // itself among the older ones to fetch.
  expect(msgPagePlan(next, "c", dto.PullDirection.OLDER).chatSeqIdBegin).toBe(61n);
});
