/*
 * Drives the single module-wide toast with fake timers, checking who may take it away: its own
 * timer, a later toast or `hideLoading`.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { currentToast, hideLoading, showErrorToast, showInfoToast, showLoading } from "./toast";

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  // The toast outlives a test, so pending timers run out here, before real ones return.
  vi.runAllTimers();
  vi.useRealTimers();
});

test("the timer of the toast before doesn't hide the next one", () => {
  showInfoToast("已复制");
  vi.advanceTimersByTime(1500);
  showErrorToast("发送失败");
  // 3000 ms after the first toast, whose own timer was due at 2000.
  vi.advanceTimersByTime(1500);
  expect(currentToast()?.message).toBe("发送失败");
  vi.advanceTimersByTime(500);
  expect(currentToast()).toBeUndefined();
});

test("the loading sign stays until it is hidden, and hiding it spares a failure shown meanwhile", () => {
  showLoading("保存中");
  vi.advanceTimersByTime(60_000);
  expect(currentToast()?.message).toBe("保存中");

  showErrorToast("保存失败");
  hideLoading();
  expect(currentToast()?.message).toBe("保存失败");

  showLoading("保存中");
  hideLoading();
  expect(currentToast()).toBeUndefined();
});
