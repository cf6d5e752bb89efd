/*
 * Drives the bubbles of files and videos through their transfers, with the file server slowed
 * down, cut off or stalled at chosen points. The first test pauses and resumes an upload, then a
 * download, and opens the downloaded file until the device has lost it. The second shows that two
 * messages with the same video share one download. Progress is read from the accessible names and
 * from the progress rings.
 */
import type { Page } from "@playwright/test";
import { msgWith } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { begin } from "./member";
import { openChat } from "./open_chat";
import { talk } from "./talk";
import { reads } from "./toasts";

const KB = 1024;

/** In the sheet that slides up. */
const choose = async (page: Page, name: string) => {
  // A sheet that is still sliding could be missed by the click, so nothing may be moving any more.
  // The wait for it to hide at the end keeps the next step from meeting the old sheet.
  await expect(page.locator("[data-moving]")).toHaveCount(0);
  await page.getByRole("dialog").getByRole("button", { name }).click();
  await expect(page.getByRole("dialog")).toBeHidden();
};

test("a file is held and goes on, on its way up and down, and opened as long as it is there", async ({
  server,
  ann,
  bob,
}) => {
  server.world.files.chunkSize = 64 * KB;
  let chunks = 0;
  // The first four chunks of 64 KB pass and each later one waits a minute. A larger file is
  // therefore still on its way, with some progress, when it is tapped.
  server.files.interfere = ({ method }) =>
    method === "PUT" && ++chunks > 4 ? { delayMs: 60_000 } : undefined;
  const { id } = await talk(server, ann, bob);
  await begin(ann);
  await ann.lab(async ({ actions, screens, store, transfer }, chatId) => {
    await screens.show();
    await store.perform(new actions.GoToChatAction({ chatId }));
    const holiday = new File([await transfer.paintNoise(500, 500)], "holiday.zip");
    // Emitted and not awaited, since the sending can't end before the upload has been paused and
    // resumed from outside.
    store.emit(new actions.FileMsgsSendAction({ chatId, files: [holiday] }));
  }, id);
  const sent = ann.page.getByRole("button", { name: "holiday.zip" });
  // A speed in the name is the sign that the transfer is running. Only then does a tap pause it.
  await expect(sent).toHaveAccessibleName(/B\/s/);
  await sent.click();
  await expect(sent).toHaveAccessibleName(/[\d.]+ K?B \/ [\d.]+ KB 已暂停/);
  server.files.interfere = () => undefined;
  await sent.click();
  await expect(ann.page.getByRole("dialog")).toContainText("取消上传");
  await choose(ann.page, "继续上传");
  await expect(ann.page.getByText("未读")).toBeVisible();

  await openChat(bob, ann.name);
  const { page } = bob;
  const received = page.getByRole("button", { name: "holiday.zip" });
  // Without `times` the failure lasts until it is replaced by the empty object below.
  server.interfere("fileDownloadUrlGet", { fail: 500 });
  await received.click();
  await choose(page, "下载文件到本地");
  await reads(page, /下载失败：holiday.zip/);
  server.interfere("fileDownloadUrlGet", {});

  // The first request breaks off after 256 KB, and a request that continues from there waits a
  // minute. So the download stands part of the way and can be paused.
  server.files.interfere = ({ rangeStart }) =>
    rangeStart ? { delayMs: 60_000 } : { cutAfter: 256 * KB };
  await received.click();
  await choose(page, "下载文件到本地");
  await expect(received).toHaveAccessibleName(/B\/s/);
  await received.click();
  await expect(received).toHaveAccessibleName(/已暂停/);
  await received.click();
  server.files.interfere = () => undefined;
  // Waiting starts before the choice, because the file may be handed over at once.
  const handedOver = page.waitForEvent("download");
  await choose(page, "继续下载");
  expect((await handedOver).suggestedFilename()).toBe("holiday.zip");

  await openChat(bob, ann.name);
  await received.click();
  const handedOverAgain = page.waitForEvent("download");
  await choose(page, "使用其他应用打开");
  await handedOverAgain;
  // Removes the stored download behind the app's back. The app notices when the file is to be
  // opened, and the sheet then offers the download again.
  await page.evaluate(async () => {
    const root = await navigator.storage.getDirectory();
    await root.removeEntry("download", { recursive: true }); // as a device short of space may do
  });
  await received.click();
  await choose(page, "使用其他应用打开");
  await reads(page, "找不到已下载文件");
  await received.click();
  await choose(page, "下载文件到本地");
  await reads(page, "下载完成：holiday.zip");
});

test("a video that stands in a chat twice is one download", async ({ server, ann, bob }) => {
  const { id: chatId } = await talk(server, bob, ann);
  const content = Buffer.alloc(600 * KB, "video");
  const video = {
    video: server.world.files.add("a.mp4", "video/mp4", content),
    videoDuration: 75.6,
  };
  const body = { case: "video", value: { video } } as const;
  for (const _ of ["first", "second"]) {
    await server.as(bob.phoneNumber).msgSend({ chatId, ...msgWith(body) });
  }
  await openChat(ann, bob.name);
  // 75.6 seconds are shown as 01:15: the fraction is dropped, not rounded up.
  const videos = ann.page.getByRole("button", { name: "[视频] 01:15" });
  server.interfere("fileDownloadUrlGet", { fail: 500 });
  await videos.first().click();
  await reads(ann.page, /视频下载失败/);
  server.interfere("fileDownloadUrlGet", {});

  // The video has 600 KB, so each request stalls with the rings somewhere between nothing and
  // full.
  server.files.interfere = () => ({ stallAfter: 256 * KB });
  await videos.first().click();
  const shown = ann.page.getByRole("progressbar");
  const percents = () =>
    shown.evaluateAll((rings) => rings.map((ring) => Number(ring.ariaValueNow)));
  // Without any ring `Math.max` gives -Infinity, so this also waits for the rings to appear.
  await expect.poll(async () => Math.max(...(await percents()))).toBeGreaterThan(0);
  // Both bubbles show the same progress. If only one had a ring, `second` would be undefined and
  // the comparison would fail.
  const [first, second] = await percents();
  expect(second).toBe(first);
  await videos.last().click(); // which holds it
  server.files.interfere = () => undefined;
  await videos.first().click();
  await expect(shown).toHaveCount(0);
  // Two requests: the one that stalled and the one that went on after the pause. A second download
  // for the other bubble would make more.
  const fetched = server.files.requests.filter(({ path }) => path.includes(video.video.uri));
  expect(fetched, "once, and the rest").toHaveLength(2);
});
