import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { nav } from "./nav";
import { currentToast, hideLoading, showErrorToast, showInfoToast, showLoading } from "./toast";
import { whileLoading } from "./while_loading";

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.runAllTimers();
  vi.useRealTimers();
});

test("the timer of the toast before doesn't hide the next one", () => {
  showInfoToast("已复制");
  vi.advanceTimersByTime(1500);
  showErrorToast("发送失败");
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

test.each([
  ["page", () => nav.push("/home/contact/department")],
  ["dialog", () => nav.show("dialog", {})],
])("whoever leaves the %s waits no longer for what it loads", async (_, open) => {
  nav.replaceAll("/home");
  const left = open();
  void whileLoading(new Promise(() => {}));
  vi.advanceTimersByTime(400);
  expect(currentToast()?.kind).toBe("loading");
  nav.back();
  await left.result;
  expect(currentToast()).toBeUndefined();
});

test("a menu closes as its work begins, and the member sees that this goes on", async () => {
  nav.replaceAll("/home");
  const menu = nav.show("popup", {});
  void whileLoading(new Promise(() => {}));
  nav.close(menu.id);
  await menu.result;
  vi.advanceTimersByTime(400);
  expect(currentToast()?.kind).toBe("loading");
});
