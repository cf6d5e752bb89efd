/*
 * Checks what is put between neighbouring messages by writing each built list as one line of text:
 * the id, then the next message's time in brackets, then two dashes where the unread ones begin.
 */
import { List } from "immutable";
import { expect, test } from "vitest";
import { UiMsgListItem } from "~/store/records";
import { msgListEntriesBuild } from "./msg_list_entries";

// Each message has its letter and its time; its place is its number.
test.each([
  ["nothing", [], 0n, ""],
  ["a pause of five minutes", [0, 300_000], 0n, "a b"],
  ["a longer one", [0, 300_001, 300_002], 0n, "a [300001] b c"],
  ["times that go back, from another clock", [400_000, 0], 0n, "a b"],
  ["unread ones", [0, 1, 2], 2n, "a b -- c"],
  ["unread ones after a pause", [0, 300_001], 1n, "a [300001] -- b"],
  ["nothing but unread ones", [0, 1], 0n, "a b"],
  ["all read since", [0, 1], 2n, "a b"],
])("between messages: %s", (_, times, readPlace, expected) => {
  // The place is the index plus one, so with a read place of 2 the third message is the first
  // unread one.
  const items = times.map(
    (time, index) =>
      new UiMsgListItem({
        msgId: "abc".charAt(index),
        msgCreatedAt: BigInt(time),
        chatSeqIdClient: BigInt(index + 1),
      }),
  );
  const texts = msgListEntriesBuild(List(items), readPlace).flatMap((entry) => [
    entry.msgId,
    ...(entry.nextTime ? [`[${entry.nextTime}]`] : []),
    ...(entry.isNextUnread ? ["--"] : []),
  ]);
  expect(texts.join(" ")).toBe(expected);
});
