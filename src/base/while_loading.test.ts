/*
 * Checks when the loading sign appears and what ends it early, using the real navigation and toast
 * modules with fake timers. The work passed in never settles, so only navigation or another toast
 * can change what shows.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { nav } from "./nav";
import { currentToast, showInfoToast } from "./toast";
import { whileLoading } from "./while_loading";

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.runAllTimers();
  vi.useRealTimers();
});

test.each([
  ["page", () => nav.push("/home/contact/department")],
  ["dialog", () => nav.show("dialog", {})],
  ["call", () => nav.show("call", {})],
])("whoever leaves the %s waits no longer for what it loads", async (_, open) => {
  nav.replaceAll("/home");
  const left = open();
  void whileLoading(new Promise(() => {}));
  // Past the 300 ms that work may take before the sign shows.
  vi.advanceTimersByTime(400);
  expect(currentToast()?.kind).toBe("loading");
  nav.back();
  await left.result;
  expect(currentToast()).toBeUndefined();
});

test("a menu closes as its work begins, and the member sees that this goes on", async () => {
  nav.replaceAll("/home");
  // A popup isn't a dialog, so closing it doesn't count as leaving.
  const menu = nav.show("popup", {});
  void whileLoading(new Promise(() => {}));
  nav.close(menu.id);
  await menu.result;
  vi.advanceTimersByTime(400);
  expect(currentToast()?.kind).toBe("loading");
});

test("what the server tells while it works can be read", () => {
  showInfoToast("已复制");
  void whileLoading(new Promise(() => {}));
  vi.advanceTimersByTime(400);
  expect(currentToast()?.kind).toBe("loading");
  // This call starts with the loading toast showing, so the info toast that follows is news and
  // keeps its place when the 300 ms are over.
  void whileLoading(new Promise(() => {}));
  showInfoToast("你已成为会议主持人");
  vi.advanceTimersByTime(400);
  expect(currentToast()?.kind).toBe("info");
});
