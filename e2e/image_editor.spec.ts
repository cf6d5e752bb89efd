/*
 * Drives the picture editor end to end: a picture is painted over before it is sent, one from a
 * chat is cut and forwarded, and a tool is left while its drawing is still being applied. The
 * tests tap buttons by their names and swipe over the picture, while code given to ann.lab reaches
 * the app's own modules for setup. Results are read from pixels, from the request that reached the
 * server, or from the page left on screen. The last test calls the cutting function directly,
 * without the editor.
 */
import type { Page } from "@playwright/test";
import { chooseFiles } from "./choose_files";
import { expect, test } from "./fixtures";
import { begin, open } from "./member";
import { openChat } from "./open_chat";
import { people } from "./person";
import { pictureFile } from "./picture_file";
import { PrivateChat } from "./private_chat";
import { swipe } from "./swipe";
import { reads } from "./toasts";

/**
 * An exact name keeps "确定" from also matching "确定 (1)" on the preview. The last match is taken
 * because pages underneath can hold a button of the same name.
 */
const buttonsOf = (page: Page) => (name: string) =>
  page.getByRole("button", { name, exact: true }).last().tap();

const stroke = (page: Page, y: number) => swipe(page, [100, y], [300, y]);

test("what is painted over a picture goes out with it, and can be taken up again", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = ann;
  const tap = buttonsOf(page);
  // The sampled points fit a picture 400 wide and centred in this height, so spanning y 200 to
  // 600. At 800 pixels it is doubled: a stroke at y 300 lands on row 200, one at y 500 on row 600.
  await page.setViewportSize({ width: 400, height: 800 });
  await openChat(ann, bob.name);
  await tap("更多");
  const photos = page.getByRole("button", { name: "相册" });
  await chooseFiles(photos, pictureFile("big.png", 3000, "#ffffff"));
  await tap("预览");

  await tap("编辑");
  await tap("涂鸦");
  await stroke(page, 300);
  await tap("确定");
  // Undoing an applied drawing opens its tool again with the stroke still in it, which is why both
  // strokes are expected in the result.
  await tap("撤销");
  await expect(page.getByRole("button", { name: "清空" }), "the tool is open again").toBeEnabled();
  await tap("#1f8be5");
  await stroke(page, 500);
  await tap("确定");
  await tap("完成");

  // A page that is still moving is left out, so that the picture is read only once the preview has
  // settled.
  const preview = page.locator("[data-page='/media/picker/preview']:not([data-moving])");
  const colors = () =>
    preview.locator("img[data-edited]").evaluate((picture: HTMLImageElement) => {
      // The picture is drawn at its own size, so the samples at x 400 lie in the middle of its 800
      // pixels, where the strokes cross. Row 400 lies between them and must stay white.
      const context = new OffscreenCanvas(800, 800).getContext("2d");
      context?.drawImage(picture, 0, 0);
      return [200, 400, 600].map((y) =>
        context?.getImageData(400, y, 1, 1).data.slice(0, 3).join(),
      );
    });
  // The last entry is the chosen #1f8be5 in decimal: 1f is 31, 8b is 139, e5 is 229.
  const painted = ["250,77,50", "255,255,255", "31,139,229"];
  expect(await colors()).toEqual(painted);
  await tap("关闭");
  await tap("预览");
  expect(await colors(), "also when it is opened again").toEqual(painted);
  await preview.getByRole("button", { name: "确定 (1)" }).tap();
  await expect.poll(() => server.asked("msgSend").length).toBe(1);
  const body = server.asked("msgSend")[0]?.msgContent.body;
  expect(body?.case === "image" && Number(body.value.image.imageWidth)).toBe(800);
});

test("a picture of a chat is cut and forwarded, and stays in the editor when that fails", async ({
  server,
  ann,
  bob,
}) => {
  const { id } = await PrivateChat.of(server, ann, bob);
  await ann.lab(async ({ actions, store, transfer }, chatId) => {
    // Wider than high, so that a quarter turn shows in the numbers: 600 by 300 becomes 300 by 600.
    const files = [await transfer.paint(600, 300)];
    await store.perform(new actions.MediaMsgsSendAction({ chatId, files, needOrigin: false }));
  }, id);
  await openChat(ann, people.bob.name);
  const { page } = ann;
  const tap = buttonsOf(page);
  await page.getByRole("button", { name: "[图片]" }).last().click({ button: "right" });
  await page.getByRole("menuitem", { name: "编辑图片" }).tap();
  await tap("裁剪");
  await tap("旋转");
  await tap("确定");
  await tap("完成");
  await tap("转发");
  const send = async () => {
    await page.getByRole("button", { name: /^李四/ }).last().tap();
    await page.getByRole("dialog").getByRole("button", { name: "发送" }).tap();
  };
  // Only the first attempt fails. The second starts from the chooser that is still open, without
  // cutting the picture again.
  server.interfere("msgSend", { fail: 500, times: 1 });
  await send();
  await reads(page, "图片发送失败");
  await send();
  await reads(page, "图片发送成功");
  await expect(page.locator("[data-page='/media/edit']")).toBeHidden();
  // The picture sent during setup is among the requests too, so the last one is read.
  const body = server.asked("msgSend").at(-1)?.msgContent.body;
  expect(body?.case === "image" && body.value.image).toMatchObject({
    imageWidth: 300n,
    imageHeight: 600n,
  });
});

test("a drawing that was left while it was applied doesn't come back", async ({ ann }) => {
  const { page } = ann;
  const tap = buttonsOf(page);
  await open(ann);
  await ann.lab(async ({ base, transfer }) => {
    base.nav.push("/media/edit", { file: await transfer.paint(400, 400) });
  });
  await tap("涂鸦");
  await stroke(page, 300);
  // Holds back the first conversion to a blob until "goOn" is dispatched. The original method is
  // put back before the wait, so the held call ends in it and later calls aren't delayed.
  await page.evaluate(() => {
    const { prototype } = OffscreenCanvas;
    const { convertToBlob } = prototype;
    const goesOn = new Promise((resolve) => addEventListener("goOn", resolve, { once: true }));
    prototype.convertToBlob = async function (options) {
      prototype.convertToBlob = convertToBlob;
      await goesOn;
      return this.convertToBlob(options);
    };
  });
  await tap("确定");
  // The tool is left while its conversion is still held, and another is opened, which a late
  // result could wrongly close.
  await page.goBack();
  await tap("马赛克");
  await ann.lab(async ({ transfer }) => {
    dispatchEvent(new Event("goOn"));
    // Whatever becomes of the drawing has been read by the time another one is.
    for (let time = 0; time < 3; time++)
      await transfer.imageCopy(await transfer.paint(400, 400), 400);
  });
  // A count of zero passes at once if the button isn't there yet, so this check means something
  // only after the wait above.
  await expect(page.getByRole("button", { name: "完成" })).toHaveCount(0);
  await expect(page.getByRole("button", { name: "关闭" }).last()).toBeVisible();
});

test("a cut photo stays small enough for a picture where a PNG of it wouldn't", async ({ ann }) => {
  await begin(ann);
  const made = await ann.lab(async ({ transfer }) => {
    const file = await transfer.paintNoise(3000, 2500);
    // Takes 10 pixels off each side. At three bytes a pixel, 2980 by 2480 makes about 22.2 million
    // bytes, over the limit of 20,971,520, and noise hardly compresses without loss.
    const cut = { turns: 0, isMirrored: false, x: 10, y: 10, width: 2980, height: 2480 };
    const { size, type } = await transfer.imageCut(file, cut);
    return { type, isSmall: size < 20 * 1024 * 1024 && size < file.size };
  });
  expect(made).toEqual({ type: "image/jpeg", isSmall: true });
});
