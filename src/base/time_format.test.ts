/*
 * Checks the short, full and call-duration texts against a clock frozen on a Friday morning. Each
 * test starts in Chinese, and the tables compare whole strings, so they pin both the day
 * boundaries and the wording.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { serverTimeUpdate } from "./clock";
import { loadLanguage } from "./text";
import { formatCallDuration, formatTimestamp } from "./time_format";

/**
 * Without an offset the string is read as local time, as the formatter's getters do, so the rows
 * hold in whichever zone the tests run.
 */
const at = (time: string) => new Date(`${time.replace(" ", "T")}`).getTime();

beforeEach(async () => {
  vi.useFakeTimers({ now: at("2025-03-14 10:00") }); // a Friday
  await loadLanguage("zh");
  return () => vi.useRealTimers();
});

// Weekday names reach back four days: the 14th less 4 is the 10th at 00:00, which still reads 周一,
// while a minute earlier gets a date.
test.each([
  ["2025-03-14 08:05", {}, "08:05"],
  ["2025-03-14 08:05", { withTime: true }, "08:05"],
  ["2025-03-14 08:05", { dateOnly: true }, "2025年3月14日"],
  ["2025-03-14 15:30", { twelveHour: true }, "下午3:30"],
  ["2025-03-14 00:05", { twelveHour: true }, "上午12:05"],
  ["2025-03-13 23:59", {}, "昨天"],
  ["2025-03-13 00:00", { withTime: true }, "昨天 00:00"],
  ["2025-03-12 09:00", {}, "周三"],
  ["2025-03-10 00:00", {}, "周一"],
  ["2025-03-09 23:59", {}, "3月9日"],
  ["2024-12-31 12:00", { withTime: true }, "2024年12月31日 12:00"],
])("%s %j reads %s", (time, options, text) => {
  expect(formatTimestamp(BigInt(at(time)), { twelveHour: false, ...options }).short).toBe(text);
});

test("in full, and in the language of the app", async () => {
  const time = at("2025-03-14 15:30");
  expect(formatTimestamp(time, { twelveHour: true }).full).toBe("2025年3月14日 下午3:30:00");

  await loadLanguage("en");
  expect(formatTimestamp(time, { twelveHour: true }).full).toBe("Mar 14, 2025 3:30:00 PM");
  expect(formatTimestamp(at("2025-03-09 12:00"), { twelveHour: true }).short).toBe("Mar 9");
});

test("the server's clock tells which day is today", () => {
  vi.setSystemTime(at("2025-03-15 00:05")); // ten minutes ahead
  // By the device's clock 23:50 would already be yesterday.
  serverTimeUpdate(at("2025-03-14 23:55"));
  expect(formatTimestamp(at("2025-03-14 23:50"), { twelveHour: false }).short).toBe("23:50");
});

test.each([
  [0.4, "00:00"],
  [75.6, "01:15"],
  [3723, "1:02:03"],
])("%d seconds take %s", (seconds, text) => {
  expect(formatCallDuration(seconds)).toBe(text);
});
