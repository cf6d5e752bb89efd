/*
 * Takes photos and videos for a chat with the camera page. The first test goes by real time and
 * finally compares the kinds of messages that the server was sent. The second stops the page's
 * clock and puts a given number of fingers on the shutter, so that the length of each press is
 * exact.
 */
import { fingersOn } from "./fingers";
import { expect, test } from "./fixtures";
import { button } from "./on_screen";
import { openChat } from "./open_chat";
import { people } from "./person";

test.use({ permissions: ["camera", "microphone"] });

test("a photo and a video are taken for the chat", async ({ server, ann }) => {
  await openChat(ann, people.bob.name);
  const { page } = ann;
  await button(page, "更多").click();
  await button(page, "拍摄").click();
  const shutter = button(page, "点击拍照，长按录像");
  await expect(shutter).toBeEnabled();
  await shutter.click();
  // The pages beneath can have a 返回 of their own; the last one belongs to the page on top.
  await button(page, "返回").last().click();
  await shutter.click();
  await button(page, "确定").click();
  await expect(page.getByRole("button", { name: "[图片]" })).toBeVisible();

  // It is offered once more, for whoever wanted to send it elsewhere.
  await button(page, "键盘").click();
  await button(page, "更多").click();
  await page.getByRole("button", { name: "你可能想发送的照片" }).click();
  await page.locator("[data-page='/media/confirm']").getByRole("button", { name: "发送" }).click();

  await button(page, "拍摄").click();
  await expect(shutter).toBeEnabled();
  await shutter.hover();
  await page.mouse.down();
  await page.waitForTimeout(8000); // a busy machine has no picture before
  await page.mouse.up();
  await button(page, "确定").click();
  await expect(page.getByRole("button", { name: "[视频]" })).toBeVisible();
  // Two images, because the same photo is sent again from the offer; the one that was discarded
  // never arrives.
  await expect
    .poll(() => server.asked("msgSend").map(({ msgContent }) => msgContent.body.case))
    .toEqual(["image", "image", "video"]);
});

test("the shutter films for as long as the first finger holds it, and then takes photos again", async ({
  ann,
}) => {
  const { page } = ann;
  await page.clock.install();
  await openChat(ann, people.bob.name);
  await button(page, "更多").click();
  await button(page, "拍摄").click();
  const shutter = button(page, "点击拍照，长按录像");
  // A trial waits until the shutter can be pressed but doesn't press it, which would take a photo.
  await shutter.click({ trial: true });
  // From here on the page's time moves only with `runFor`, so the 400 ms below are a long press
  // however slow the machine is.
  await page.clock.pauseAt(Date.now() + 60_000);
  const fingers = await fingersOn(shutter);

  await fingers(1);
  await page.clock.runFor(400);
  await expect(button(page, "停止录像")).toBeVisible();
  // A second finger neither ends the film nor starts another.
  await fingers(2);
  await page.clock.runFor(1200);
  await fingers(0);
  await expect(button(page, "确定")).toBeVisible();

  await button(page, "返回").last().click();
  await shutter.click({ trial: true });
  await fingers(1);
  await page.clock.runFor(400);
  await expect(button(page, "停止录像")).toBeVisible();
  await fingers(2); // so that no click follows
  await fingers(0);
  // The earlier press ended without a click, and this tap must still count as a photo.
  await shutter.tap();
  await expect(button(page, "确定")).toBeVisible();
});
