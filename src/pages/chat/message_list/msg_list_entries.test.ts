import { List } from "immutable";
import { expect, test } from "vitest";
import { UiMsgListItem } from "../../../store/records";
import { msgListEntriesBuild } from "./msg_list_entries";

test.each([
  ["nothing", [], ""],
  ["a pause of five minutes", [0, 300_000], "a b"],
  ["a longer one", [0, 300_001, 300_002], "a [300001] b c"],
  ["times that go back, from another clock", [400_000, 0], "a b"],
])("times between messages: %s", (_, times, expected) => {
  const items = times.map(
    (time, index) => new UiMsgListItem({ msgId: "abc".charAt(index), msgCreatedAt: BigInt(time) }),
  );
  const entries = msgListEntriesBuild(List(items));
  const texts = entries.map(({ msgId, nextTime }) => (nextTime ? `${msgId} [${nextTime}]` : msgId));
  expect(texts.join(" ")).toBe(expected);
});
