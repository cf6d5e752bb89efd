/*
 * Runs each text through the cut and then the split, with a slash between lines. "abcde😀" weighs 5
 * + 4, more than 8, so the emoji goes.
 */
import { expect, test } from "vitest";
import { avatarTextCut, splitAvatarTextLines } from "./avatar_text";

test.each([
  ["ABCDEFGHI", "ABCD/EFGH"],
  ["a中中中b", "a中/中中b"],
  ["研发研发研发", "研发/研发"],
  ["abcdefg中", "abcd/efg"],
  ["ab😀cd", "ab/😀cd"],
  ["abcde😀", "abcd/e"],
  ["👨‍👩‍👧", ""],
  ["", ""],
])("“%s” stands as “%s”", (typed, lines) => {
  expect(splitAvatarTextLines(avatarTextCut(typed)).join("/")).toBe(lines);
});
