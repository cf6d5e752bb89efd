/*
 * Checks that places count upwards from the list's end and that heights outlast a message's
 * absence.
 */
import { expect, test } from "vitest";
import { MsgPlaces } from "./msg_places";

const places = (...keys: string[]) => {
  const all = new MsgPlaces();
  all.entriesSet(keys.map((key) => ({ key, msgId: key })));
  return all;
};

test.each([
  [0, "c"], // below the newest
  [8, "c"],
  [27, "c"],
  [28, "b"],
  [67, "b"],
  [68, "a"],
  [900, "a"], // above the oldest
])("%i px above the end stands %s", (place, key) => {
  const all = places("a", "b", "c");
  // With the foot of 8 the upper edges are 28, 68 and 128 from c upwards; an edge belongs to the
  // message above it, so 28 gives b.
  for (const [index, height] of [60, 40, 20].entries()) all.heightSet(index, height);
  expect(all.keyOf(all.indexAt(place))).toBe(key);
});

test("older messages move nothing, and heights stay known while a message is out of the list", () => {
  const all = places("b", "c");
  all.heightSet(1, 30);
  const top = all.topOf(1);
  all.heightSet(0, 500);
  // Heights are kept by key, so b returns with its 500.
  all.entriesSet([{ key: "a", msgId: "a" }]);
  all.entriesSet(["a", "b", "c"].map((key) => ({ key, msgId: key })));
  expect(all.topOf(2)).toBe(top);
  expect(all.topOf(1) - top).toBe(500);
});
