/*
 * Drives the server clock and its one-second polling with fake timers, which also replace `Date`,
 * so that hours pass without waiting.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { serverNowMs, serverTimeUpdate, whenPassed } from "./clock";

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

test("what waits for a moment sees it pass, also when a late answer sets the clock back", () => {
  const sentAt = Date.now();
  serverTimeUpdate(sentAt);
  const passed = vi.fn(() => serverNowMs());
  whenPassed(sentAt + 5000, passed);
  vi.advanceTimersByTime(4000);
  // An equal time is still taken over, so the clock falls back by 4 s. After 8 s it reads only
  // 4000 past the start, and the tick at 10 s reads 6000, the first beyond 5000.
  serverTimeUpdate(sentAt); // it was on its way for so long
  vi.advanceTimersByTime(4000);
  expect(passed).not.toHaveBeenCalled();
  vi.advanceTimersByTime(3000);
  expect(passed).toHaveBeenCalledOnce();
  expect(passed.mock.results[0]?.value).toBeGreaterThan(sentAt + 5000);
});

test("what waits for a moment that passes while the device sleeps sees it at once", () => {
  const passed = vi.fn();
  whenPassed(serverNowMs() + 60_000, passed);
  vi.setSystemTime(Date.now() + 3_600_000); // timers stand still meanwhile
  vi.advanceTimersByTime(1000);
  expect(passed).toHaveBeenCalledOnce();
});
