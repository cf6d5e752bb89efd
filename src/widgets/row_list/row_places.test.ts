/*
 * Checks that a pixel leads to the right row and that measured heights outlast a row's absence
 * from the list.
 */
import { expect, test } from "vitest";
import { RowPlaces } from "./row_places";

const places = (...keys: string[]) => {
  const all = new RowPlaces();
  all.rowsSet(keys, 72, 8);
  return all;
};

test.each([
  [0, "a"], // before the first
  [8, "a"],
  [27, "a"],
  [28, "b"],
  [67, "b"],
  [68, "c"],
  [900, "c"], // beyond the last
])("%i px from the beginning stands %s", (place, key) => {
  // The edges become 8, 28, 68 and 128; a place right on a shared edge belongs to the farther row.
  const all = places("a", "b", "c");
  for (const [index, height] of [20, 40, 60].entries()) all.heightSet(index, height);
  expect(all.keyOf(all.indexAt(place))).toBe(key);
});

test("rows beyond it move nothing, and heights stay known while a row is out of the list", () => {
  const all = places("a", "b");
  all.heightSet(0, 30);
  const edge = all.edgeOf(1);
  all.heightSet(1, 500);
  // `a` and `b` leave here, but their 30 and 500 stay stored by key.
  all.rowsSet(["c"], 72, 8);
  all.rowsSet(["a", "b", "c"], 72, 8);
  expect(all.edgeOf(1)).toBe(edge);
  expect(all.edgeOf(2) - edge).toBe(500);
});
