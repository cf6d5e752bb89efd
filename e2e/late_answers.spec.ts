/*
 * Plays out races between a member's taps in the browser and answers that the server holds back,
 * and checks that what was tapped last, or meant, wins. Each test prepares chats through
 * `server.as`, opens one as Ann, and drives the page while `server.interfere` delays a request.
 * The pattern is to hold one call, act in the page, call `goOn`, then look at what the late answer
 * changed. The last test delays nothing: there a quick second tap and a recall come in between.
 */
import { msgWith } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { button, onPage, tap } from "./on_screen";
import { openChat } from "./open_chat";
import { pictureFile } from "./picture_file";
import { talk } from "./talk";
import { reads } from "./toasts";

test("of two taps in a chat only the later one asks", async ({ server, ann, bob, cat }) => {
  const me = server.as(ann.phoneNumber);
  const { page } = ann;
  const { chatId } = await me.groupCreate({ groupName: "午饭" });
  // One call per person leaves two separate "撤销邀请" buttons in the chat, so `nth(-2)` and `last()`
  // below are different targets.
  for (const { userId } of [bob, cat]) {
    await me.groupMemberListUpdate({ chatId, userIdList: [userId] });
  }
  const his = server.as(bob.phoneNumber);
  const dinner = await his.groupCreate({ groupName: "晚饭" });
  const { groupJoinSession } = await his.groupShareLinkGet({ chatId: dinner.chatId });
  const value = { chatId: dinner.chatId, groupJoinSession };
  await his.msgSend({ chatId, ...msgWith({ case: "groupCard", value }) });

  await openChat(ann, "午饭");
  const chat = onPage(page, "/chat");
  const takeBack = chat.getByRole("button", { name: "撤销邀请" });
  const card = chat.getByRole("button", { name: "晚饭" });
  // The pairs cover two buttons that ask the same method, two that ask different ones, and one
  // button tapped twice.
  for (const [method, first, second] of [
    ["groupMemberJoinRevokeOptionGet", takeBack.nth(-2), takeBack.last()],
    ["groupGetByJoinSession", card, takeBack.nth(-2)],
    ["groupGetByJoinSession", card, card],
  ] as const) {
    const { until, goOn } = heldUp();
    // With `times: 1` only the first tap's request waits; a second one to the same method passes
    // it.
    server.interfere(method, { until, times: 1 });
    // A click from inside the page skips Playwright's wait for an uncovered, steady target, so the
    // second tap follows at once.
    await first.evaluate((element: HTMLElement) => element.click());
    await second.evaluate((element: HTMLElement) => element.click());
    const question = page.getByRole("dialog");
    // The first answer is still held here, so this dialog can only come from the second tap.
    await expect(question).toBeVisible();
    goOn();
    await tap(page, "取消");
    await expect(question).toHaveCount(0);
    // Its answer comes after that of the first tap.
    await second.click();
    // A late question from the first tap would make this two.
    await expect(question).toHaveCount(1);
    await question.getByRole("button").last().click();
  }
});

test("a message that the server confirms under its open menu is still the one that was meant", async ({
  server,
  ann,
  bob,
}) => {
  await openChat(ann, bob.name);
  const { page } = ann;
  const row = (text: string) => onPage(page, "/chat").locator("li").filter({ hasText: text });
  const confirmedUnderMenu = async (text: string, entry: string) => {
    const { until, goOn } = heldUp();
    server.interfere("msgSend", { until, times: 1 });
    await page.getByRole("textbox", { name: "输入消息" }).fill(text);
    await tap(page, "发送");
    await row(text).getByText(text).last().click({ button: "right" });
    const chosen = page.getByRole("menuitem", { name: entry, exact: true });
    await expect(chosen).toBeVisible();
    // The menu was opened on an unconfirmed message; "未读" shows the confirmation has arrived
    // before the entry is chosen.
    goOn();
    await expect(row(text)).toContainText("未读");
    await chosen.click();
  };

  // "noodles" must outlive the other two messages, as it is selected again further down.
  await confirmedUnderMenu("noodles", "选择文本");
  await expect(onPage(page, "/chat/message/detail")).toContainText("noodles");
  await page.goBack();
  await confirmedUnderMenu("rice", "删除");
  await page.getByRole("dialog").getByRole("button", { name: "删除" }).click();
  await reads(page, "删除成功");
  await expect(row("rice")).toHaveCount(0);
  await confirmedUnderMenu("soup", "多选");
  await expect(row("soup").getByRole("checkbox")).toBeChecked();

  // Whoever doesn't wait for the end of a deletion goes on selecting.
  const { until, goOn } = heldUp();
  // Only this deletion is held; the one that ends the test runs freely.
  server.interfere("msgDelete", { answerUntil: until, times: 1 });
  await tap(page, "删除");
  await page.getByRole("dialog").getByRole("button", { name: "删除" }).click();
  await expect(row("soup")).toHaveCount(0);
  await row("noodles").getByRole("checkbox").click();
  goOn();
  await reads(page, "删除成功");
  // The finished deletion of "soup" must not clear a tick set while it was pending.
  await expect(row("noodles").getByRole("checkbox")).toBeChecked();
  await tap(page, "删除");
  await page.getByRole("dialog").getByRole("button", { name: "删除" }).click();
  await expect(page.getByRole("textbox", { name: "输入消息" })).toBeVisible();
});

test("a picture is saved once by a quick second tap, and stays once it is taken back", async ({
  server,
  ann,
  bob,
}) => {
  const { id: chatId } = await talk(server, bob, ann);
  const { buffer, mimeType, name } = pictureFile("sea.png", 200);
  const image = { image: server.world.files.add(name, mimeType, buffer) };
  const his = server.as(bob.phoneNumber);
  const { msgId } = await his.msgSend({ chatId, ...msgWith({ case: "image", value: { image } }) });

  await openChat(ann, bob.name);
  const { page } = ann;
  let savedCount = 0;
  page.on("download", () => savedCount++);
  await page.getByRole("button", { name: "[图片]" }).tap();
  // Both clicks run in one call inside the page, which keeps them about 100 ms apart.
  await button(page, "保存").evaluate(async (save: HTMLElement) => {
    save.click();
    await new Promise((resolve) => setTimeout(resolve, 100));
    save.click();
  });
  await reads(page, "图片已保存至相册");

  // The bar with its buttons may have faded by now.
  await onPage(page, "/media/gallery").getByRole("main").click({ button: "right" });
  await tap(page, "转发");
  await page.getByRole("button", { name: /^王五/ }).click();
  await expect(page.getByPlaceholder("留言")).toBeVisible();
  await his.msgRecall({ msgIdList: [msgId] });
  // Asks only for presence in the document, which holds even if the forwarding page covers the
  // gallery.
  await expect(onPage(page, "/media/gallery").getByText("消息已撤回")).toBeAttached();
  await tap(page, "发送");
  await reads(page, "消息已撤回");
  expect(server.asked("msgSend")).toEqual([]);
  // Counted at the very end, so that a second download has had time to show up.
  expect(savedCount).toBe(1);
});
