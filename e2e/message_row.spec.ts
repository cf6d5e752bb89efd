/*
 * Checks what is shown around a message rather than in it: read state, reactions, quotes, avatars
 * and names. The tests let others act directly through `server.as(phone)` and watch Ann's open
 * chat follow. Two of them take something away, the stored copies of pictures or a member of the
 * server's world, to see what the chat then falls back on.
 */
import { textMsg } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";
import { talk } from "./talk";

test("beside a message shows what becomes of it", async ({ server, ann, bob }) => {
  const [me, peer] = [server.as(ann.phoneNumber), server.as(bob.phoneNumber)];
  const { id: chatId, say } = await talk(server, ann, bob);
  const [msgId = ""] = await say("lunch?");

  await openChat(ann, bob.name);
  // The later reply quotes the same words and so matches the filter as well. `first` keeps this on
  // the original, which stands above it.
  const question = ann.page.getByRole("listitem").filter({ hasText: "lunch?" }).first();
  await expect(question).toContainText("未读");
  await peer.msgRead({ msgIdList: [msgId] });
  await expect(question).toContainText("已读");

  const [emoji] = (await me.emojiInitListGet({})).emojiList;
  await peer.msgReaction({ msgId, emojiId: emoji?.emojiId });
  const reaction = question.getByRole("button", { name: emoji?.emojiName });
  const names = question.getByRole("listitem");
  await expect(names).toHaveText("李四");
  await expect(reaction.locator("img").first()).toBeVisible(); // or it would move below the finger
  // Ann's click on Bob's reaction adds her own, and the next click takes only hers back, so the
  // names go from one to two and back to one.
  await reaction.click();
  await expect(names).toHaveText("张三, 李四");
  await reaction.click();
  await expect(names).toHaveText("李四");

  await peer.msgSend({ chatId, replyMsgId: msgId, ...textMsg("yes") });
  const answer = ann.page.getByRole("listitem").filter({ hasText: "yes" });
  await expect(answer.getByRole("img", { name: bob.name })).toBeVisible();
  await expect(answer.getByRole("button").last()).toHaveText("张三: lunch?");
  await me.msgRecall({ msgIdList: [msgId] });
  await expect(answer.getByRole("button").last()).toHaveText("张三: 引用内容已撤回");
  // The locator goes by text, so it is hidden only when no row contains "lunch?". That holds
  // because the quote has already changed to "引用内容已撤回" in the step before.
  await expect(question).toBeHidden();
  await ann.page.getByRole("button", { name: "重新编辑" }).click();
  await expect(ann.page.getByRole("textbox")).toHaveText("lunch?");
});

test("holding an avatar mentions whose it is", async ({ ann, bob }) => {
  await openChat(ann, "新版本小分队");
  const hers = ann.page.getByRole("listitem").filter({ hasText: bob.name }).last();
  await hers.locator("img").first().click({ button: "right" });
  await expect(ann.page.getByRole("textbox")).toContainText(`@${bob.name}`);
});

test("an avatar comes back whose copy the device has lost", async ({ ann, bob }) => {
  const { page } = ann;
  await openChat(ann, bob.name);
  const avatar = page.locator("[data-page='/chat'] li img").last();
  // `naturalWidth` stays 0 for an image that hasn't loaded or can't be decoded, while the element
  // itself may well be visible.
  const isShown = () => avatar.evaluate((img: HTMLImageElement) => img.naturalWidth > 0);
  await expect.poll(isShown).toBe(true);
  // The chat is left first, so that on return the avatar has to be drawn anew.
  await page.goBack();
  await expect(avatar).toBeHidden();

  // Runs inside the page and removes the directory "runs" from the origin's private file system.
  // The removal rejects while a file in it is in use, which is why the caller repeats it until it
  // passes.
  const loseCopies = async () => {
    const root = await navigator.storage.getDirectory();
    await root.removeEntry("runs", { recursive: true });
  };
  await expect(() => page.evaluate(loseCopies), "once nothing is being written").toPass();
  const browser = await page.context().newCDPSession(page);
  await browser.send("Network.enable");
  await browser.send("Network.setCacheDisabled", { cacheDisabled: true }); // or it shows from memory
  await page.getByRole("button", { name: bob.name, exact: true }).click();
  await expect.poll(isShown).toBe(true);
});

test("who isn't known any more has a sign and a name", async ({ server, ann, bob }) => {
  const gone = server.as("13800138030");
  const userIdList = [bob.userId, gone.userId];
  const { chatId } = await server
    .as(ann.phoneNumber)
    .groupCreate({ groupName: "Lunch", userIdList });
  const { msgId: replyMsgId } = await gone.msgSend({ chatId, ...textMsg("Noodles?") });
  await server.as(bob.phoneNumber).msgSend({ chatId, replyMsgId, ...textMsg("Yes") });
  // Removed only after the message was sent, so the chat still holds a message and a quote whose
  // sender can no longer be looked up.
  server.world.members.delete(gone.userId);

  await openChat(ann, "Lunch");
  const question = ann.page.getByRole("listitem").filter({ hasText: "Noodles?" }).first();
  const avatar = question.getByRole("button", { name: "未知用户" });
  await expect(avatar).not.toHaveAttribute("data-awaited"); // the sign has taken the place of a picture
  await expect(ann.page.getByText("未知用户: Noodles?")).toBeVisible();
});
