import { expect, type Locator, type Page } from "@playwright/test";

/** Turns the wheel until a message is in view. */
export async function scrollTo(page: Page, msg: Locator, step: number) {
  await page.mouse.move(200, 300);
  await expect(async () => {
    await page.mouse.wheel(0, step);
    await expect(msg).toBeInViewport({ timeout: 50 });
  }).toPass({ intervals: [50] });
}
