/*
 * Checks the texts for usual and custom histories: a length that is no usual option, such as one
 * day, reads as custom, while a moment reads as a date.
 */
import { expect, test } from "vitest";
import { viewHistory, viewHistoryText } from "./view_history";

const DAY_MS = 86_400_000;

test.each([
  [false, 0, "全部历史消息"],
  [true, 0, "不可查看历史消息"],
  [true, 7 * DAY_MS, "7 天内"],
  [true, DAY_MS, "自定义时间"],
  [false, new Date(2026, 2, 1, 8, 5).getTime(), "2026年3月1日 08:05:00 以后"],
])("(%s, %s) reads %s", (isDuration, value, text) => {
  expect(viewHistoryText(viewHistory(isDuration, value), false)).toBe(text);
});
