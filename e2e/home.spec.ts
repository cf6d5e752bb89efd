/*
 * Taps the tabs of the navigation one after another and expects the title of each as the single
 * top heading, so the page before may not linger.
 */
import { expect, test } from "./fixtures";
import { openApp } from "./open_app";

test("each tab shows its page", async ({ ann }) => {
  const { page } = ann;
  await openApp(ann);
  for (const [name, title] of [
    ["通讯录", "通讯录"],
    ["视频会议", "视频会议"],
    ["云盘", "云盘"],
    ["我", "我"],
    ["消息", "Lumora"],
  ] as const) {
    await page.getByRole("navigation").getByRole("button", { name }).click();
    await expect(page.getByRole("heading", { level: 1, name: title })).toBeVisible();
    await expect(page.getByRole("heading", { level: 1 })).toHaveCount(1);
  }
});
