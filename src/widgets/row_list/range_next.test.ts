/*
 * Checks which rows `rangeNext` wants drawn, given the rows drawn now and those on the screen.
 * `read` turns a picture of the list into numbers, and each case has a picture before and one
 * after.
 */
import { expect, test } from "vitest";
import { nothing, rangeNext } from "./range_next";

// "##[##..]..": of eight rows the first four are drawn, and the four in brackets are on the screen.
function read(list: string) {
  const begin = list.indexOf("[");
  const rows = list.replace(/[[\]]/g, "");
  const near = rows.indexOf("#");
  // In "##[####]" the "]" is at 7; less one for the "[" and one to step back onto the last row,
  // `far` is 5. In "[]" `far` is -1, one less than `near`.
  return {
    count: rows.length,
    drawn: near < 0 ? nothing : { near, far: rows.lastIndexOf("#") },
    onScreen: { near: begin, far: list.indexOf("]") - 2 },
  };
}

test.each([
  ["a list opens", "[....]..........................", "[####]#........................."],
  ["more follows", "[####]#.........................", "[####]###########..............."],
  ["there is enough", "##[####]#########...............", "##[####]#########..............."],
  ["soon there won't be", "########[####]###...............", "..######[####]###########......."],
  ["its end is near", "..............######[####]###...", "..............######[####]######"],
  ["scrolled fast", "#############[##..]..............", ".......######[####]######......."],
  ["and back", "...........[..##]#################", ".....######[####]######.........."],
  ["a jump", "###############......[....]......", "....................#[####]#....."],
  ["nothing is left", "[]", "[]"],
])("%s: %s becomes %s", (_, before, after) => {
  const list = read(before);
  const next = rangeNext({ ...list, ahead: 6 });
  expect(next).toEqual(read(after).drawn);
  if (before === after) expect(next).toBe(list.drawn); // the same object, so nothing is drawn again
});
