/*
 * Plays one story on two phones: Ann forbids everyone to write to her, Bob's open chat refuses
 * him, and Ann then lets him in by name. Both chats are opened before the setting changes, so the
 * pages have to follow it while they are in use. The steps depend on each other, as each phone
 * goes on from the page where it was left.
 */
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";

test("who may write to me is mine to say", async ({ ann, bob }) => {
  const { page } = ann;
  const button = (name: string | RegExp) => page.getByRole("button", { name });
  // Matches a page only once it has stopped moving, so that the next step back doesn't fall into a
  // transition.
  const inView = (name: string) => page.locator(`[data-page='${name}']:not([data-moving])`);
  const refusal = bob.page.getByText("对方开启了聊天限制，您无法向对方发送消息");
  await openChat(bob, ann.name);
  await openChat(ann, bob.name);
  await page.goBack();
  await page.getByRole("navigation").getByRole("button", { name: "我" }).click();
  await button("设置").click();
  await button("隐私").click();
  // The button's name goes on with the present choice, so only its beginning is matched.
  await button(/^谁可以与我私聊和协作/).click();
  await button("禁止任何人").click();
  await page.goBack();
  await expect(button("谁可以与我私聊和协作 禁止任何人")).toBeVisible();

  await bob.page.getByRole("textbox").fill("在吗？");
  await bob.page.getByRole("button", { name: "发送" }).click();
  await expect(refusal, "instead of the composer").toBeVisible();

  // The chat tells Ann too, and leads to where she can change it.
  await page.goBack();
  await expect(inView("/home/profile/setting")).toBeVisible();
  await page.goBack();
  await page.getByRole("navigation").getByRole("button", { name: "消息" }).click();
  await button(bob.name).first().click();
  await button("对方没有权限向您发送消息，点击设置").click();
  await button(/^谁可以与我私聊和协作/).click();
  await button("仅指定用户").click();
  await button("最近聊天").click();
  await page.getByRole("checkbox", { name: bob.name }).click();
  await page.getByRole("button", { name: /^确定/ }).click();
  await expect(page.getByText(`已选择 ${bob.name} 等 1 个聊天`)).toBeVisible();
  await page.goBack();
  await page.goBack();
  await expect(inView("/chat")).toBeVisible();
  await expect(button("对方没有权限向您发送消息，点击设置")).toBeHidden();

  await bob.page.goBack();
  // Waits until the old chat is gone; otherwise its refusal could be taken for that of the chat
  // opened next.
  await expect(refusal, "the chat has closed").toHaveCount(0);
  await bob.page.getByRole("button", { name: ann.name, exact: true }).first().click();
  // The composer has to come first: toBeHidden would also pass on a page that hasn't drawn
  // anything yet.
  await expect(bob.page.getByRole("textbox")).toBeVisible();
  await expect(refusal).toBeHidden();
});
