/*
 * Checks which messages msgsBelow picks from an anchor on, and when it reports that the limit cut
 * some off. Each case builds its own chat in a fresh store.
 */
import { List } from "immutable";
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { msgUpsertMany } from "~/store/entries/msg_upsert";
import { UiMsgListItem, VamuxContext } from "~/store/records";
import { msgsBelow } from "./msg_selection";

const create = { createIfMissing: true };

/** A chat that shows "m0", "m1" …, where "m3" says that somebody joined. */
function chatWith(count: number) {
  const ids = Array.from({ length: count }, (_, index) => `m${index}`);
  const msgs = ids.map((msgId) => {
    const msgType = msgId === "m3" ? dto.MsgType.GROUP_MEMBER_JOIN : dto.MsgType.TEXT;
    return [msgId, { msgBase: dto.make(dto.MsgBaseSchema, { msgType }) }] as const;
  });
  // msgsBelow goes through the viewport alone, so the chat needs no msgList here.
  const msgListViewport = List(ids.map((msgId) => new UiMsgListItem({ msgId })));
  const state = msgUpsertMany(new VamuxContext(), msgs, create);
  return chatUpsert(state, "c", { msgListViewport }, create);
}

// The notice "m3" drops out of the middle. An anchor that isn't loaded gives undefined, not an
// empty selection.
test.each([
  [6, "m2", false, ["m2", "m4", "m5"], false],
  [6, "m2", true, ["m4", "m5"], false],
  [6, "gone", false, undefined, undefined],
])(
  "of %i messages those from %s on, without it: %s",
  (count, anchor, excludeAnchor, ids, isCut) => {
    const found = msgsBelow(chatWith(count), "c", anchor, { excludeAnchor });
    expect([found?.msgIds, found?.isCut]).toEqual([ids, isCut]);
  },
);

// From "m4" on, 104 messages leave m4 to m103, exactly the 100 allowed. With 105 there are 101, so
// 100 are kept and isCut turns true.
test.each([
  [104, 100, false],
  [105, 100, true],
])("of %i messages after a notice %i are selected", (count, selected, isCut) => {
  const found = msgsBelow(chatWith(count), "c", "m4");
  expect([found?.msgIds.length, found?.isCut]).toEqual([selected, isCut]);
});
