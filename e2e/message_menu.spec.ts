/*
 * Opens the menu of a message by a long press or a right click and goes through its entries, each
 * checked by what it does to the chat. Failures are set up with `server.interfere` for a single
 * request, so the same step can be seen to fail and then to work. The second test holds back a
 * download to swap a picture for its preview while the press lasts.
 */
import { msgWith } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { hold } from "./hold";
import { openChat } from "./open_chat";
import { pictureFile } from "./picture_file";
import { talk } from "./talk";
import { reads } from "./toasts";

test("a long press on a message opens all that one can do with it", async ({
  server,
  ann,
  bob,
}) => {
  const { say } = await talk(server, ann, bob);
  await say("lunch?");
  await openChat(ann, bob.name);
  const { page } = ann;
  const row = (text: string) => page.locator("[data-page='/chat'] li").filter({ hasText: text });
  const menu = page.getByRole("menu");
  // Waits until the menu is gone, since a following call would otherwise find the entries of the
  // one still closing. The name is matched exactly because entries can contain one another's
  // words.
  const choose = async (text: string, entry: string) => {
    await row(text).getByText(text).last().click({ button: "right" });
    await menu.getByRole("menuitem", { name: entry, exact: true }).click();
    await expect(menu).toBeHidden();
  };

  const emoji = (await server.as(ann.phoneNumber).emojiInitListGet({})).emojiList.at(-1)?.emojiName;

  const question = row("lunch?");
  await hold(page, question.getByText("lunch?"));
  // Given an array, toHaveText demands the same number of entries in the same order, so an extra
  // entry fails as well as a missing one.
  await expect(menu.getByRole("menuitem")).toHaveText([
    "复制",
    "转发",
    "引用",
    "标为重要",
    "收藏",
    "多选",
    "撤回",
    "删除",
    "选择文本",
  ]);
  await expect(menu).toBeInViewport({ ratio: 1 });
  await menu.getByRole("button", { name: "更多表情" }).click();
  // Checked again because the menu now holds more emoji and could have grown past the edge of the
  // screen.
  await expect(menu).toBeInViewport({ ratio: 1 });
  await menu.getByRole("button", { name: emoji }).click();
  await expect(question.getByRole("button", { name: emoji })).toBeVisible();

  await choose("lunch?", "标为重要");
  await expect(question).toContainText("将其标为重要消息，双方可见");
  await choose("lunch?", "取消标记");
  await expect(question).not.toContainText("重要");
  await choose("lunch?", "收藏");
  await reads(page, "已收藏");
  await choose("lunch?", "引用");
  await page.getByRole("textbox").fill("or tea");
  await page.getByRole("button", { name: "发送" }).click();
  await expect(row("or tea").getByRole("button", { name: "张三: lunch?" })).toBeVisible();

  server.interfere("msgRecall", { fail: 500, times: 1 });
  await choose("or tea", "撤回");
  await reads(page, "操作失败");
  // The reply quotes "lunch?", so as long as it stands, `row("lunch?")` finds it too. It has to be
  // recalled before the question is deleted, or the check that `question` is hidden would still
  // meet the quote.
  await choose("or tea", "撤回");
  await expect(row("撤回了一条消息")).toBeVisible();
  await choose("lunch?", "删除");
  await page.getByRole("dialog").getByRole("button", { name: "删除" }).click();
  await expect(question).toBeHidden();

  server.interfere("msgSend", { fail: 500, times: 1 });
  await page.getByRole("textbox").fill("lost");
  await page.getByRole("button", { name: "发送" }).click();
  await expect(row("lost").getByRole("button", { name: "重新发送" })).toBeVisible();
  await row("lost").getByText("lost").click({ button: "right" });
  // A message the server never took offers no forwarding, quoting, marking or recall, but can be
  // sent again.
  await expect(menu.getByRole("menuitem")).toHaveText([
    "复制",
    "多选",
    "重新发送",
    "删除",
    "选择文本",
  ]);
  await menu.getByRole("menuitem", { name: "重新发送" }).click();
  await expect(row("lost")).toContainText("未读");
});

test("the menu of a picture that comes under the finger stays open", async ({
  server,
  ann,
  bob,
}) => {
  const { id: chatId } = await talk(server, bob, ann);
  await openChat(ann, bob.name);
  const { buffer, mimeType, name } = pictureFile("sea.png", 200);
  const image = {
    image: server.world.files.add(name, mimeType, buffer),
    imageWidth: 200n,
    imageHeight: 200n,
    imageThumbBytes: buffer,
    imageThumbMime: mimeType,
  };
  const { until, goOn } = heldUp();
  // Set before the picture is sent, so its file waits for `goOn`. The thumbnail travels within the
  // message itself and can be shown meanwhile, as a `data:` address.
  server.files.interfere = () => ({ until });
  await server
    .as(bob.phoneNumber)
    .msgSend({ chatId, ...msgWith({ case: "image", value: { image } }) });

  const { page } = ann;
  const preview = page.locator("button[aria-label='[图片]'] img[src^='data:']");
  await expect(preview).toBeVisible();
  // The callback lets the file through and returns only once no image with a `data:` source is
  // left. The preview is thus replaced before the callback is done.
  await hold(page, preview, () => {
    goOn();
    return expect(preview).toHaveCount(0);
  });
  await page.waitForTimeout(500); // a tap that came of it would close the menu
  await expect(page.getByRole("menu")).toBeVisible();
});
