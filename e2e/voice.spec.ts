import type { Page } from "@playwright/test";
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";
import { people } from "./person";

test.use({ permissions: ["microphone"] });

test("Ann speaks, and Bob listens", async ({ server, ann, bob }) => {
  await Promise.all([openChat(ann, people.bob.name), openChat(bob, people.ann.name)]);
  const { page } = ann;
  await page.getByRole("button", { name: "语音" }).click();

  await speak(page, 0);
  await expect(page.getByText("说话时间太短")).toBeVisible();
  await speak(page, 0, dropped);
  await speak(page, 2);
  await speak(page, 2, heardFirst);
  await page.getByRole("button", { name: "播放", exact: true }).click();
  await expect(page.getByRole("button", { name: "暂停" })).toBeVisible();
  await page.getByRole("button", { name: "发送" }).last().click();

  const clips = bob.page.getByRole("button", { name: "[语音]" });
  await expect(clips).toHaveCount(2);
  const expectPlaying = async (...which: boolean[]) => {
    for (const [index, isPlaying] of which.entries()) {
      await expect(clips.nth(index)).toHaveAttribute("aria-pressed", String(isPlaying));
    }
  };
  server.interfere("fileDownloadUrlGet", { fail: 500 });
  await clips.nth(0).click();
  await expect(bob.page.getByText("加载失败")).toBeVisible();
  server.interfere("fileDownloadUrlGet", {});
  await clips.nth(0).click();
  await expectPlaying(true, false);
  await clips.nth(1).click();
  await expectPlaying(false, true);
  await expectPlaying(false, false); // it has come to its end
});

test("what is being said when the page is left goes nowhere", async ({ server, ann }) => {
  await openChat(ann, people.bob.name);
  const { page } = ann;
  await page.getByRole("button", { name: "语音" }).click();
  await press(page);
  await ann.setVisibility("hidden");
  await expect(page.getByText("松开 结束")).toBeHidden();
  await page.mouse.up();
  await ann.setVisibility("visible");
  await speak(page, 2);
  await expect(page.getByRole("button", { name: "[语音]" })).toHaveCount(1);
  await expect.poll(() => server.asked("msgSend")).toHaveLength(1);
});

/** Where the finger is lifted. */
const dropped = { x: 100, y: 500 };
const heardFirst = { x: 300, y: 500 };

async function speak(page: Page, seconds: number, end?: { x: number; y: number }): Promise<void> {
  await press(page);
  await page.locator("[data-pressing]").getByText(`${seconds}″`).waitFor();
  if (end) await page.mouse.move(end.x, end.y);
  await page.mouse.up();
}

async function press(page: Page): Promise<void> {
  await page.getByRole("button", { name: "长按 说话" }).hover();
  await page.mouse.down();
  await page.getByText("松开 结束").waitFor();
}
