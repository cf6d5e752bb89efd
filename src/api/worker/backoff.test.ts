/*
 * Pins both ends of the random wait at each step by fixing what `Math.random` gives.
 */
import { afterEach, expect, test, vi } from "vitest";
import { backoffDelay } from "./backoff";

afterEach(() => vi.restoreAllMocks());

test.each([
  [0, 250, 499],
  [1, 250, 499],
  [2, 750, 1249],
  [5, 750, 1249],
  [6, 250, 2499],
  [7, 2000, 4499],
  [11, 10_000, 12_499],
  [12, 10_000, 14_499],
  [13, 10_000, 14_999],
  [1000, 10_000, 14_999],
])("after %i failures between %i and %i ms", (attempts, shortest, longest) => {
  const random = vi.spyOn(Math, "random");
  random.mockReturnValue(0);
  expect(backoffDelay(attempts)).toBe(shortest);
  // Just below 1, so 6 failures give 250 + floor(2249.99…) = 2499.
  random.mockReturnValue(1 - Number.EPSILON);
  expect(backoffDelay(attempts)).toBe(longest);
});
