/*
 * Bob looks at pictures and videos that Ann sends, once by swiping through three of them and once
 * while the server holds back their bytes. In the first test Ann's own app uploads the media, and
 * the gallery has to follow when one is recalled. In the second the files are put on the server
 * directly, so that the test decides which bytes arrive and can read from the requests where a
 * download went on.
 */
import { randomBytes } from "node:crypto";
import * as dto from "~/dto";
import { msgWith } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { openChat } from "./open_chat";
import { people } from "./person";
import { pictureFile } from "./picture_file";
import { PrivateChat } from "./private_chat";
import { swipe } from "./swipe";
import { talk } from "./talk";

test("pictures and videos of a chat are looked through one by one", async ({
  server,
  ann,
  bob,
}) => {
  const { id } = await PrivateChat.of(server, ann, bob);
  // The function runs in Ann's app, with the app's own actions and tools. What it needs from the
  // test, here the chat's id, is handed over as the second argument.
  await ann.lab(async ({ actions, store, transfer }, chatId) => {
    const picture = await transfer.paint(2000, 1500);
    const clip = await transfer.film(320, 180, 2000);
    const send = (file: File, needOrigin: boolean) =>
      store.perform(new actions.MediaMsgsSendAction({ chatId, files: [file], needOrigin }));
    // Each send is awaited before the next, which fixes the order that the swipes rely on:
    // untouched picture, clip, picture.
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
  // A button that changes proves little. The film's own clock moving past 0 shows that it plays.
  const playedTo = () => video.evaluate((film: HTMLVideoElement) => film.currentTime);
  await expect.poll(playedTo).toBeGreaterThan(0);
  // A browser has recorded it, and the file doesn't say how long it is.
  await expect(gallery.getByText(/^00:0\d00:0\d$/)).toBeVisible();
  // Swiping on to the third one has to stop the film that is left behind.
  await swipe(page, [350, 400], [50, 400]);
  await expect(video).toHaveJSProperty("paused", true);

  // The last one is taken back while he looks at it.
  const latest = { chatId: id, direction: dto.PullDirection.LATEST, limit: 1n };
  // With a limit of 1 the answer holds just the last message, which is the picture that Bob has
  // open.
  const { msgList } = await server.as(ann.phoneNumber).msgPullByChat(latest);
  await server.as(ann.phoneNumber).msgRecall({ msgIdList: msgList.map(({ msgId }) => msgId) });
  await expect(gallery.getByText("消息已撤回")).toBeVisible();
  await expect(button("保存")).toBeHidden();

  await swipe(page, [50, 400], [350, 400]);
  // The film is 320 wide in a view of 390, so its left edge rests at 35 when it is in the middle.
  // Polling waits for the swipe to settle.
  await expect.poll(async () => (await video.boundingBox())?.x).toBe((390 - 320) / 2);
  await swipe(page, [200, 300], [200, 700]);
  await expect(gallery).toBeHidden();
});

test("an untouched picture goes on where it was left, and what has come can be saved", async ({
  server,
  ann,
  bob,
}) => {
  const { id: chatId } = await talk(server, ann, bob);
  await openChat(bob, people.ann.name);
  const { buffer, mimeType, name } = pictureFile("sea.png", 200);
  const add = (content: Buffer) => server.world.files.add(name, mimeType, content);
  // The larger file is the same picture with 600 KiB after its end. Decoders stop at the end of
  // the picture, so it still shows, but it takes long enough to load to be stopped halfway.
  const [small, origin] = [add(buffer), add(Buffer.concat([buffer, randomBytes(600 * 1024)]))];
  const image = { image: small, imageOrigin: origin, imageWidth: 200n, imageHeight: 200n };
  const { until, goOn } = heldUp();
  // The untouched file stops after 256 KiB, which is below 43 % of its length, and the small one
  // waits for `goOn`. Until then neither is complete, so there is a percentage and nothing to
  // save.
  server.files.interfere = ({ path }) =>
    path.includes(origin.uri) ? { stallAfter: 256 * 1024 } : { until };
  const { page } = bob;
  const picture = msgWith({ case: "image", value: { image } });
  await server.as(ann.phoneNumber).msgSend({ chatId, ...picture });

  const gallery = page.locator("[data-page='/media/gallery']");
  const save = gallery.getByRole("button", { name: "保存" });
  await page.getByRole("button", { name: "[图片]" }).tap();
  await expect(gallery.getByRole("button", { name: /^[1-9]\d? %$/ })).toBeVisible();
  await expect(save).toHaveCount(0);
  // This frees the small file alone. The untouched one still hangs, so the button that comes now
  // is for what has arrived.
  goOn();
  await expect(save).toBeVisible();
  await page.goBack();
  await expect(gallery).toBeHidden();

  server.files.interfere = () => undefined;
  await page.getByRole("button", { name: "[图片]" }).tap();
  await expect(gallery.locator("img[decoding]")).toBeVisible();
  const fetched = server.files.requests.filter(({ path }) => path.includes(origin.uri));
  // The last request for the untouched file starts behind byte 0, so the part that came before the
  // gallery was closed has been used.
  expect(fetched.at(-1)?.rangeStart).toBeGreaterThan(0);
});
