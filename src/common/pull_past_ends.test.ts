/*
 * Checks how far a list 800 px high follows a finger.
 */
import { expect, test } from "vitest";
import { pullFollowing } from "./pull_past_ends";

test.each([
  ["begins with the finger", 0, 12, 12],
  ["pulls harder the farther it is out", 100, 20, 8.2],
  ["the same at the other end", -100, -20, -8.2],
  ["comes back with the finger", 100, -20, -20],
])("a list that %s", (_, pulled, delta, expected) => {
  // 100 out of 800 gives 0.7 * 0.875 ** 4 = 0.41, so 20 becomes 8.2.
  expect(pullFollowing(pulled, delta, 800)).toBeCloseTo(expected, 1);
});
