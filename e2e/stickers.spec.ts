/*
 * Taps through the sticker panel, the page of a sticker group and the picture picker on emulated
 * phones, and holds what the screen says against the requests that reached the server. The tests
 * that use the screen open a chat first, because the panel is reached from there; the one about
 * cut-out pictures performs its actions straight in the phone's store. Where a failure matters,
 * server.interfere is set just before the tap that should meet it, and server.asked afterwards
 * gives the requests of one operation in a form that can be counted and compared.
 */
import { writeFileSync } from "node:fs";
import type { Locator } from "@playwright/test";
import { everywhere, paint, rectangle } from "../server/demo/painter";
import { chooseFiles } from "./choose_files";
import { expect, test } from "./fixtures";
import { begin } from "./member";
import { openChat } from "./open_chat";
import { reads } from "./toasts";

test("a sticker shows as a picture on both phones, and as words in the chat list", async ({
  ann,
  bob,
}) => {
  await openChat(ann, bob.name);
  await openChat(bob, ann.name);
  await ann.page.getByRole("button", { name: "表情" }).tap();
  await ann.page.getByRole("tab", { name: "小橘" }).tap();
  await ann.page.getByRole("button", { name: "晚安" }).tap();
  // Ann sent the sticker and Bob received it, yet both must see the same picture and be able to
  // add it to their own collection.
  for (const { page } of [ann, bob]) {
    const sticker = page.getByRole("listitem").getByRole("img", { name: "[动画表情]" });
    await expect(sticker).toBeInViewport({ ratio: 1 });
    expect((await sticker.boundingBox())?.width).toBe(180);
    await sticker.click({ button: "right" });
    await page.getByRole("menuitem", { name: "添加表情" }).tap();
    await reads(page, "添加表情包成功");
    // The menu is opened a second time because the sticker now belongs to the collection, so
    // adding it must no longer be offered. Waiting for the other entries first makes sure that the
    // menu is there before something is found to be absent from it.
    await sticker.click({ button: "right" });
    await expect(page.getByRole("menuitem")).toContainText(["转发", "引用"]);
    await expect(page.getByRole("menuitem", { name: "添加表情" })).toBeHidden();
    // Going back closes the open menu; only then does the button lead out of the chat to the list,
    // where the description is read.
    await page.goBack();
    await page.getByRole("button", { name: "返回" }).tap();
  }
  const chat = bob.page.getByRole("button", { name: ann.name, exact: true });
  await expect(chat).toHaveAccessibleDescription(/\[动画表情\]/);
});

test("a group of stickers is put in order, renamed and deleted", async ({ server, ann, bob }) => {
  const { page } = ann;
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  const title = (name: string) => page.getByRole("heading", { name, exact: true });
  const sticker = (name: string) => page.getByRole("checkbox", { name, exact: true });
  const choose = async (name: string) => {
    await button("管理").tap();
    await page.getByRole("menuitem", { name }).tap();
  };
  await openChat(ann, bob.name);
  await button("表情").tap();
  await page.getByRole("tab", { name: "小橘" }).tap();
  await button("去添加").tap();

  await choose("整理表情包分组");
  await sticker("晚安").tap();
  await sticker("喜欢").tap();
  await expect(title("已选择 (2)")).toBeVisible();
  // Only the first attempt fails. The selection has to survive it, so that the second tap moves
  // the same two stickers without ticking them again.
  server.interfere("userStickerInfoUpdate", { fail: 500, times: 1 });
  await button("移到最前").tap();
  await reads(page, "操作失败");
  await expect(title("已选择 (2)"), "they can be moved again").toBeVisible();
  await button("移到最前").tap();
  await expect(title("小橘 (9)")).toBeVisible();
  // The moved stickers lead in the order in which they were ticked, 晚安 before 喜欢, and one that
  // wasn't ticked follows. The title above shows the name again instead of a selection, so nothing
  // is ticked any more.
  for (const [place, name] of ["晚安", "喜欢", "喵"].entries()) {
    await expect(page.getByRole("checkbox").nth(place)).toHaveAccessibleName(name);
  }
  await sticker("喜欢").tap();
  await button("删除").tap();
  await page.getByRole("dialog").getByRole("button", { name: "删除" }).tap();
  await expect(title("小橘 (8)")).toBeVisible();
  await button("保存").tap();
  await choose("整理表情包分组");
  await page.goBack(); // which only ends that

  await choose("编辑表情包分组");
  const name = page.getByRole("textbox", { name: "请输入表情包分组的名称" });
  await name.fill("");
  await button("确定").tap();
  await reads(page, "表情包分组名称不能为空");
  // Seven characters are typed key by key, but the title below shows six: the last 猫 doesn't get
  // in.
  await name.pressSequentially("大橘猫猫猫猫猫");
  await button("确定").tap();
  await expect(title("大橘猫猫猫猫 (8)")).toBeVisible();

  await choose("删除表情包分组");
  // Finding the dialog by the new name also proves that the question already uses it.
  const question = page.getByRole("dialog").filter({ hasText: "“大橘猫猫猫猫”" });
  await question.getByRole("button", { name: "删除" }).tap();
  await expect(page.getByRole("tab", { name: "我的表情包" }), "in the panel again").toBeVisible();
  await expect(page.getByRole("tab")).toHaveCount(2);
});

test("a small picture that is cut out stays so as a sticker", async ({ server, ann }) => {
  await begin(ann);
  const made = await ann.lab(async ({ actions, member, store, transfer }) => {
    // The stickers go into a group of the member's collection, so that has to have arrived first.
    await member.until(({ profile }) => profile.userStickerInfo !== undefined);
    const outcomes: boolean[] = [];
    // The two sides lie on either edge of the limit. The picture of 1024 stays a PNG as it is; the
    // one of 1025 is brought down to 1024 and becomes a JPEG.
    for (const side of [1024, 1025]) {
      const file = await transfer.paint(side, 10);
      const sticker = new actions.StickerCreateAction({ stickerGroupId: "favorite", file });
      outcomes.push((await store.perform(sticker)).ok);
    }
    return outcomes;
  });
  expect(made).toEqual([true, true]);
  const images = server.asked("stickerCreate").map(({ stickerImage }) => stickerImage);
  expect(images.map(({ image }) => image.mime)).toEqual(["image/png", "image/jpeg"]);
  expect(images.map(({ imageWidth }) => imageWidth)).toEqual([1024n, 1024n]);
});

test("a picture of the device becomes a sticker, and one that is too big only if it may shrink", async ({
  server,
  ann,
  bob,
}, info) => {
  const { page } = ann;
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  const picture = paint(64, [{ shape: everywhere, color: "#c02040" }]);
  // Zeros behind the picture's own bytes bring the file to the wanted size while the picture still
  // opens. The size can't be below the picture's length, as Buffer.alloc refuses a negative
  // number; by default nothing is added.
  const choose = async (way: Locator, name: string, size = picture.length) => {
    const path = info.outputPath(name);
    writeFileSync(path, Buffer.concat([picture, Buffer.alloc(size - picture.length)]));
    await chooseFiles(way, path);
    await button("确定").last().tap();
  };
  const more = button("添加").last(); // the page before may be on its way out
  const MB = 1024 * 1024;
  await openChat(ann, bob.name);
  await button("表情").tap();
  await page.getByRole("tab", { name: "我的表情包" }).tap();
  await button("去添加").tap();
  await choose(button("添加表情包"), "small.png");
  await expect(page.getByRole("heading", { name: "我的表情包 (4)" })).toBeVisible();

  await button("添加表情包").tap();
  // The bytes are the same PNG under another name. One byte above 5 MB is refused at once for a
  // GIF, with no offer to shrink it.
  await choose(more, "big.gif", 5 * MB + 1);
  await reads(page, "图片体积过大");
  await button("添加表情包").tap();
  // One byte above 20 MB, a PNG leads to a question instead, and agreeing to it lets the picture
  // be made smaller.
  await choose(more, "big.png", 20 * MB + 1);
  await page.getByRole("dialog").getByRole("button", { name: "确定" }).tap();
  // From 4 to 5: the PNG was added and the refused GIF wasn't.
  await expect(page.getByRole("heading", { name: "我的表情包 (5)" })).toBeVisible();
  const sizes = server.asked("stickerCreate").map(({ stickerImage }) => stickerImage.image.size);
  expect(sizes.every((size) => size < MB)).toBe(true);
});

test("a new group of stickers gets the part of a picture that its frame showed", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = ann;
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  await openChat(ann, bob.name);
  await button("表情").tap();
  await button("添加表情包分组").tap();
  const name = page.getByRole("textbox", { name: "请输入表情包分组的名称" });
  await name.fill("红方块");
  // The name alone isn't enough; without a picture the page stays open and asks for one.
  await button("确定").tap();
  await reads(page, "请选择本地图片");

  // Later layers are painted over earlier ones: all blue first, then red on the upper left
  // quarter, 300 of 600 pixels each way.
  const layers = [
    { shape: everywhere, color: "#2040c0" },
    { shape: rectangle(0, 0, 0.5, 0.5), color: "#c02040" },
  ];
  const buffer = paint(600, layers);
  await chooseFiles(button("选择图片"), { name: "red.png", mimeType: "image/png", buffer });
  const picker = page.locator("[data-page='/media/picker']"); // the page below it has such a button too
  await picker.getByRole("button", { name: "确定" }).tap();

  // The red quarter goes from the upper left to the lower right.
  await button("旋转").tap();
  await button("镜像").tap();
  const frame = await page.getByRole("region", { name: "裁剪范围" }).boundingBox();
  if (!frame) throw new Error("there is no frame");
  // Drags the frame's upper left corner 4 pixels past its middle. What remains lies wholly in the
  // red quarter, clear of the border where red and blue might mix.
  await page.mouse.move(frame.x, frame.y);
  await page.mouse.down();
  await page.mouse.move(frame.x + frame.width / 2 + 4, frame.y + frame.height / 2 + 4);
  await page.mouse.up();
  await button("确定").tap();
  const tile = button("选择图片").locator("img");
  await expect(tile).toBeVisible();
  // Runs in the page: draws the tile's picture at its natural size and reads one pixel in each
  // corner as red, green, blue and opacity. The canvas is a square, as the cut-out is.
  const corners = await tile.evaluate((picture: HTMLImageElement) => {
    const side = picture.naturalWidth;
    const context = new OffscreenCanvas(side, side).getContext("2d");
    context?.drawImage(picture, 0, 0);
    const at = (x: number, y: number) => [...(context?.getImageData(x, y, 1, 1).data ?? [])];
    return [at(0, 0), at(side - 1, 0), at(0, side - 1), at(side - 1, side - 1)];
  });
  // Each corner must be exactly #c02040 and opaque. A wrong turn, a wrong mirroring or a frame
  // that was ignored would leave blue in at least one of them.
  expect(corners).toEqual(Array(4).fill([0xc0, 0x20, 0x40, 0xff]));

  await button("确定").tap();
  await expect(page.getByRole("tab", { name: "红方块" })).toBeVisible();
  const changes = server.asked("userStickerInfoUpdate");
  // A single request, so the earlier attempt without a picture sent nothing.
  expect(changes).toHaveLength(1);
  // The new group stands at the end of the list.
  const { stickerGroupAvatar } = changes[0]?.userStickerInfo.stickerGroupList.at(-1) ?? {};
  expect(stickerGroupAvatar?.image.mime, "what is cut out stays so").toBe("image/png");
});
