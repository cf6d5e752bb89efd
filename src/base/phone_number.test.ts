/*
 * Checks which spellings pass as phone numbers and what the server gets for them.
 */
import { expect, test } from "vitest";
import { formatPhoneNumber, isPhoneNumber } from "./phone_number";

test.each([
  ["13800138000", "+8613800138000"],
  ["(415) 555-0132", "+864155550132"],
  ["+1 415.555.0132", "+14155550132"],
  ["+8613800138000", "+8613800138000"],
])("%j is the phone number %s", (text, whole) => {
  expect(isPhoneNumber(text)).toBe(true);
  expect(formatPhoneNumber(text)).toBe(whole);
});

// Digits must group as 3-3-4, so "138 0013 8000" fails, and `$` allows no line break at the end.
test.each([
  "zhangsan",
  "13800138000@example.com",
  "138 0013 8000",
  "138001380",
  "13800138000\n",
  "",
])("%j is none", (text) => expect(isPhoneNumber(text)).toBe(false));
