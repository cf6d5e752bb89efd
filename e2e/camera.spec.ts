import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";
import { people } from "./person";

test.use({ permissions: ["camera", "microphone"] });

test("a photo and a video are taken for the chat", async ({ server, ann }) => {
  await openChat(ann, people.bob.name);
  const { page } = ann;
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  await button("更多").click();
  await button("拍摄").click();
  const shutter = button("点击拍照，长按录像");
  await expect(shutter).toBeEnabled();
  await shutter.click();
  await button("返回").last().click();
  await shutter.click();
  await button("确定").click();
  await expect(page.getByRole("button", { name: "[图片]" })).toBeVisible();

  // It is offered once more, for whoever wanted to send it elsewhere.
  await button("键盘").click();
  await button("更多").click();
  await page.getByRole("button", { name: "你可能想发送的照片" }).click();
  await page.locator("[data-page='/media/confirm']").getByRole("button", { name: "发送" }).click();

  await button("拍摄").click();
  await expect(shutter).toBeEnabled();
  await shutter.hover();
  await page.mouse.down();
  await page.waitForTimeout(8000); // a busy machine has no picture before
  await page.mouse.up();
  await button("确定").click();
  await expect(page.getByRole("button", { name: "[视频]" })).toBeVisible();
  await expect
    .poll(() => server.asked("msgSend").map(({ msgContent }) => msgContent.body.case))
    .toEqual(["image", "image", "video"]);
});
