/** What opens above a page: toasts, dialogs, sheets, menus, and other pages. */

import type { Locator, Page } from "@playwright/test";
import { expect, test } from "./fixtures";
import { tap } from "./on_screen";
import { reads } from "./toasts";

// Each test starts on the gallery, whose buttons open the pieces and whose toasts tell what came
// back. Scrolling puts the buttons on the screen, where a click by coordinates can reach them.
test.beforeEach(async ({ page }) => {
  await page.goto("/gallery.html");
  await page.locator("[data-piece=Toast]").scrollIntoViewIfNeeded();
});

test("a new toast outlives the timer of the one before", async ({ page }) => {
  const toast = page.getByRole("alert");
  await page.clock.install();
  // From here on time moves only by `runFor`, so the sums below are exact.
  await page.clock.pauseAt(Date.now() + 60_000);
  await tap(page, "info");
  await page.clock.runFor(1500);
  await tap(page, "error");
  await page.clock.runFor(1500);
  // 3000 ms have passed since the first toast and 1500 since the second. The first one's timer
  // must not have hidden the second.
  await expect(toast).toContainText("网络连接失败");
  // The second toast is now 2100 ms old and has to be gone.
  await page.clock.runFor(600);
  await expect(toast).toBeHidden();
});

test("nothing below the loading sign can be touched", async ({ page }) => {
  // Measured before the sign appears. A click by coordinates hits whatever lies on top, while a
  // click on the button itself would wait until the button is free.
  const { x = 0, y = 0 } = (await page.getByRole("button", { name: "info" }).boundingBox()) ?? {};
  const answer = page.getByText("已复制", { exact: true });
  await tap(page, "loading");
  await page.mouse.click(x + 5, y + 5);
  await page.keyboard.press("Enter");
  await expect(page.getByText("加载中", { exact: true })).toBeHidden();
  await expect(answer).toBeHidden();

  // The same spot answers now, which shows that the earlier click was aimed well and was held off
  // by the sign.
  await page.mouse.click(x + 5, y + 5);
  await reads(page, "已复制");
});

test("a question is answered by its buttons and the back key, never by a tap beside it", async ({
  page,
}) => {
  for (const [answer, expected] of [
    ["确定", "true"],
    ["取消", "false"],
    ["back", "false"],
  ] as const) {
    await tap(page, "confirm");
    // A tap in the corner, beside the dialog. The dialog has to be there still.
    await page.mouse.click(10, 10);
    const dialog = page.getByRole("dialog", { name: "退出登录？" });
    await expect(dialog).toBeVisible();
    // Going back counts as a no, just like the cancel button.
    if (answer === "back") await page.goBack();
    else await dialog.getByRole("button", { name: answer }).click();
    await reads(page, expected);
    await expect(dialog).toBeHidden();
  }
});

test("a sheet gives what was chosen, and nothing when it is dragged away", async ({ page }) => {
  const sheet = page.getByRole("dialog");
  await tap(page, "sheet");
  await atRest(sheet);
  await sheet.getByRole("button", { name: "编辑" }).click();
  await reads(page, "2");
  await expect(sheet).toBeHidden(); // until then a tap counts for nothing

  await tap(page, "sheet");
  await atRest(sheet);
  // The drag begins on a button of the sheet, so it must neither choose that entry nor leave the
  // sheet open.
  await dragDown(page, sheet.getByRole("button", { name: "编辑" }), 160);
  await reads(page, "undefined");
  await expect(sheet).toBeHidden();
});

test("a menu opens at the finger or beside its button, wholly inside the screen", async ({
  page,
}) => {
  for (const name of ["menu", "menu of a button", "long menu"]) {
    await tap(page, name);
    const menu = page.getByRole("menu");
    // A ratio of 1 asks for the whole menu, so one that is cut off at an edge fails.
    await expect(menu).toBeInViewport({ ratio: 1 });
    await page.goBack();
    await expect(menu).toBeHidden();
  }
  await tap(page, "menu");
  await page.getByRole("menuitem", { name: "消息免打扰" }).click();
  await reads(page, "mute");
});

test("what opens has the focus, and Escape gives it back", async ({ page }) => {
  // Names the layer around the focused element. It gives no name when the focus lies outside of
  // them all, so the poll goes on.
  const layerInFocus = () =>
    page.evaluate(() => document.activeElement?.closest("[data-page]")?.getAttribute("data-page"));
  for (const [name, layer] of [
    ["menu", "popup"],
    ["confirm", "dialog"],
    ["sheet", "sheet"],
    ["one line", "/common/text_edit"],
  ] as const) {
    const button = page.getByRole("button", { name, exact: true });
    await button.tap();
    await expect.poll(layerInFocus).toBe(layer);
    await page.keyboard.press("Escape");
    // Focus must return to the very button that opened the layer, not just anywhere on the page.
    await expect(button).toBeFocused();
  }
  await page.keyboard.press("Escape"); // never leaves the app
  await expect(page.getByRole("heading", { name: "Gallery" })).toBeVisible();
});

test("a page below another keeps its place", async ({ page }) => {
  const opener = page.getByRole("button", { name: "one line" });
  // Centred beforehand, so that the click has no need to scroll and the position measured next
  // still holds.
  await opener.evaluate((button) => button.scrollIntoView({ block: "center" }));
  const before = await opener.boundingBox();
  await opener.click();
  await expect(page.getByRole("textbox", { name: "群昵称" })).toBeFocused();
  await tap(page, "返回");
  // Polled, as the page may still be sliding back into place.
  await expect.poll(() => opener.boundingBox()).toEqual(before);
});

test("a page may ask before back leaves it, and share its state with the page below", async ({
  page,
}) => {
  const draft = page.getByRole("textbox", { name: "草稿" });
  const question = page.getByRole("dialog", { name: "放弃编辑？" });
  await tap(page, "draft");
  await draft.fill("半句");
  // The first round refuses and stays on the draft, the second agrees and leaves it. Both start
  // from the same open page.
  for (const answer of ["取消", "确定"]) {
    await page.goBack();
    await question.getByRole("button", { name: answer }).click();
    await expect(question).toBeHidden();
    await expect(page.locator("input:focus"), "no keyboard opens by itself").toHaveCount(0);
  }
  await expect(draft).toBeHidden();

  await tap(page, "draft");
  // The text outlives the page that was left, because it belongs to the state shared with the page
  // below.
  await expect(draft).toHaveValue("半句");
});

test("an address that isn't of the web opens nothing", async ({ page }) => {
  await tap(page, "script");
  await expect(page.getByRole("heading", { name: "加载中" })).toBeVisible();
  // The web page opens with its heading, but without a frame no address has been loaded.
  await expect(page.locator("iframe")).toHaveCount(0);
  await expect(page).toHaveTitle("Gallery");
});

test("back still closes one page at a time after links in a web page were followed", async ({
  page,
}) => {
  const link = { contentType: "text/html", body: "<a href='/next'>next</a>" };
  // Each request to this host gets the same small page, so the test needs no network and the link
  // leads to a page like the first.
  await page.route("https://lumora.example.com/**", (route) => route.fulfill(link));
  await tap(page, "web");
  await page.frameLocator("iframe").getByText("next").click();
  // The frame must have moved on before the page is closed, or there would be no extra step in the
  // history to test.
  await expect.poll(() => page.frames().at(-1)?.url()).toContain("/next");
  await tap(page, "关闭");
  await expect(page.locator("iframe")).toBeHidden();

  // A link followed in a frame adds to the history that the app's pages use as well. One step back
  // must close this page, not be spent on what the frame left behind.
  await tap(page, "one line");
  await expect(page.getByRole("heading", { name: "群昵称" })).toBeVisible();
  await page.goBack();
  await expect(page.getByRole("heading", { name: "群昵称" })).toBeHidden();
});

test("a page that can't be drawn leaves the way back", async ({ page }) => {
  await tap(page, "error page");
  await expect(page.getByRole("heading", { name: "页面出错" })).toBeVisible();
  await page.goBack();
  await expect(page.getByRole("heading", { name: "Gallery" })).toBeVisible();
});

/** A click on what still slides in would scroll the sheet, and so close it. */
function atRest(sheet: Locator): Promise<unknown> {
  // Waits for the animations that run on the panel itself at this moment. With none running it
  // ends at once.
  return sheet.evaluate((panel) =>
    Promise.all(panel.getAnimations().map(({ finished }) => finished)),
  );
}

/**
 * Moves a finger by touch events of the browser's debugging protocol, which only Chromium offers.
 * The finger starts 20 px right of and 10 px below the target's upper left corner.
 */
async function dragDown(page: Page, target: Locator, distance: number) {
  const { x = 0, y = 0 } = (await target.boundingBox()) ?? {};
  const touch = await page.context().newCDPSession(page);
  const at = (moved: number) => ({ touchPoints: [{ x: x + 20, y: y + 10 + moved }] });
  await touch.send("Input.dispatchTouchEvent", { type: "touchStart", ...at(0) });
  // Small steps make it a drag and not a leap: a distance of 160 gives 17 moves, from 0 to 160.
  for (let moved = 0; moved <= distance; moved += 10) {
    await touch.send("Input.dispatchTouchEvent", { type: "touchMove", ...at(moved) });
  }
  // The empty list means that no finger is left on the screen.
  await touch.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
}
