import { expect, type Locator, type Page } from "@playwright/test";

/** Playwright's own taps are short. This finger stays until the menu is open, and `meanwhile` is over. */
export async function hold(page: Page, target: Locator, meanwhile = async () => {}) {
  const { x, y, width, height } = (await target.boundingBox()) ?? {
    x: 0,
    y: 0,
    width: 0,
    height: 0,
  };
  const touch = await page.context().newCDPSession(page);
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }];
  await touch.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints });
  await expect(page.getByRole("menu")).toBeVisible();
  await meanwhile();
  await touch.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
}
