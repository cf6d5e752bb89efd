/*
 * Checks counts on both sides of 1000, and one beyond "T", which keeps growing.
 */
import { expect, test } from "vitest";
import { numberAbbreviate } from "./number_abbreviate";

test.each([
  [0n, "0"],
  [999n, "999"],
  [1000n, "1.0K"],
  [1500n, "1.5K"],
  [2_500_000, "2.5M"],
  [10n ** 16n, "10000.0T"],
])("%s: %s", (count, text) => expect(numberAbbreviate(count)).toBe(text));
