import * as dto from "~/dto";
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";
import { people } from "./person";
import { PrivateChat } from "./private_chat";
import { swipe } from "./swipe";

test("pictures and videos of a chat are looked through one by one", async ({
  server,
  ann,
  bob,
}) => {
  const { id } = await PrivateChat.of(server, ann, bob);
  await ann.lab(async ({ actions, store, transfer }, chatId) => {
    const picture = await transfer.paint(2000, 1500);
    const clip = await transfer.film(320, 180, 2000);
    const send = (file: File, needOrigin: boolean) =>
      store.perform(new actions.MediaMsgsSendAction({ chatId, files: [file], needOrigin }));
    await send(picture, true);
    await send(clip, false);
    await send(picture, false);
  }, id);
  await openChat(bob, people.ann.name);
  const { page } = bob;
  const gallery = page.locator("[data-page='/media/gallery']");
  const button = (name: string) => gallery.getByRole("button", { name, exact: true });

  await page.getByRole("button", { name: "[图片]" }).first().tap();
  await expect(button("保存")).toBeVisible();
  await expect(gallery.locator("img[decoding]")).toBeVisible(); // the untouched one, fetched by itself

  await swipe(page, [350, 400], [50, 400]);
  await button("播放").tap();
  const video = gallery.locator("video");
  await expect(video).toHaveJSProperty("paused", false);
  // A browser has recorded it, and the file doesn't say how long it is.
  await expect(gallery.getByText(/^00:0\d00:0\d$/)).toBeVisible();
  await swipe(page, [350, 400], [50, 400]);
  await expect(video).toHaveJSProperty("paused", true);

  // The last one is taken back while he looks at it.
  const latest = { chatId: id, direction: dto.PullDirection.LATEST, limit: 1n };
  const { msgList } = await server.as(ann.phoneNumber).msgPullByChat(latest);
  await server.as(ann.phoneNumber).msgRecall({ msgIdList: msgList.map(({ msgId }) => msgId) });
  await expect(gallery.getByText("消息已撤回")).toBeVisible();
  await expect(button("保存")).toBeHidden();

  await swipe(page, [50, 400], [350, 400]);
  await expect.poll(async () => (await video.boundingBox())?.x).toBe((390 - 320) / 2);
  await swipe(page, [200, 300], [200, 700]);
  await expect(gallery).toBeHidden();
});
