/*
 * Tries version 0.28.0 against ranges: below 1.0.0 a caret holds the minor, so `^0.27.0` fails,
 * while unreadable text passes.
 */
import { expect, test } from "vitest";
import { isCompatible } from "./compatible_version";

test.each([
  ["", true],
  ["any", true],
  ["^0.28.0", true],
  [">=0.27.1 <0.30.0", true],
  ["^0.27.0", false],
  ["0.29.0", false],
  [">=1.0.0", false],
  ["the latest, please", true],
])("0.28.0 and a server for %j", (versions, expected) => {
  expect(isCompatible("0.28.0", versions)).toBe(expected);
});
