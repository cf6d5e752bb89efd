import { expect, type Locator, type Page } from "@playwright/test";
import { fingersOn } from "./fingers";

/** Playwright's own taps are short. This finger stays until the menu is open, and `meanwhile` is over. */
export async function hold(page: Page, target: Locator, meanwhile = async () => {}) {
  const fingers = await fingersOn(target);
  await fingers(1);
  await expect(page.getByRole("menu")).toBeVisible();
  await meanwhile();
  await fingers(0);
}
