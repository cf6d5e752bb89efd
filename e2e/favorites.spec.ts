/*
 * Ann's favorites are made through server clients and then used in the page: she forwards two of
 * them to three chats, removes one, and jumps from another to its message. The steps share one
 * list, so Keep two has to survive the removal of Keep three to be used at the end.
 */
import { textMsg, textOfMsg } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";
import { reads } from "./toasts";

test("Ann keeps messages, and passes them on", async ({ server, ann, bob, cat }) => {
  const { page } = ann;
  const client = server.as(bob.phoneNumber);
  const { chat } = await client.privateCreateOrGet({ userId: ann.userId });
  const chatId = chat.chatId;
  const msgIds = [];
  for (const text of ["Keep one, {{mention:all}}", "Keep two", "Keep three"]) {
    msgIds.push((await client.msgSend({ chatId, ...textMsg(text) })).msgId);
  }
  for (const msgId of msgIds) await server.as(ann.phoneNumber).userFavoriteAdd({ msg: { msgId } });

  await openChat(ann, bob.name);
  await page.goBack();
  await page.getByRole("navigation").getByRole("button", { name: "我" }).click();
  await page.getByRole("button", { name: "收藏" }).click();
  const item = (text: string) => page.getByText(text, { exact: true });
  const button = (name: string | RegExp) => page.getByRole("button", { name });
  const menu = (name: string) => page.getByRole("menuitem", { name });

  await button(/^Keep one/).click({ button: "right" });
  await menu("多选").click();
  await page.getByRole("checkbox", { name: /Keep two/ }).click();
  await expect(page.getByRole("heading", { name: "已选择2条收藏" })).toBeVisible();
  await button("分享").click();
  // She chooses three, and writes a note.
  await button("多选").click();
  for (const name of [bob.name, cat.name, "产品研发群"]) {
    await page.getByRole("checkbox", { name }).first().click();
  }
  // Bob's three messages are already in the server's record, so only what comes after this count
  // is Ann's forwarding.
  const before = server.asked("msgSend").length;
  await button(/^确定/).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("textbox").fill("Have a look");
  await dialog.getByRole("button", { name: /发送|确定/ }).click();
  await reads(page, "转发成功");
  const sent = server.asked("msgSend").slice(before);
  // Two favorites to three chats make 6 messages, and the note goes to each chat once, which adds
  // 3.
  expect(sent).toHaveLength(6 + 3);
  // The mention arrives as plain text; as a marker it would call everyone in the new chats.
  expect(sent.map(textOfMsg).join(), "nobody is called again").toContain("Keep one, @所有人");
  await expect(page.getByRole("heading", { name: "收藏" })).toBeVisible();

  await button(/^Keep three/).click();
  const detail = page.locator("[data-page='/home/profile/favorite/detail']");
  await detail.getByRole("button", { name: "删除" }).click();
  await button("移除").click();
  // Waiting for a remaining item first makes sure that the list is shown, as an absent item alone
  // would also fit an empty page.
  await expect(item("Keep two")).toBeVisible();
  await expect(item("Keep three")).toHaveCount(0);

  await button(/^Keep two/).click({ button: "right" });
  await menu("跳转到消息").click();
  await expect(page.locator("[data-page='/chat']").getByText("Keep two").first()).toBeVisible();
});
