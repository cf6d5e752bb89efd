/*
 * Follows one group message through three lists: the people of the group, who has read it and who
 * has reacted. Everyone but Ann is put into the group and the first ten read and react, so the
 * expected numbers are 143 = 10 + 133. Besides the lists it checks retry after a failure, search,
 * and that people are fetched sparingly.
 */
import { textMsg } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";

test("a message tells who has read it and who has reacted to it", async ({ server, ann, bob }) => {
  const me = server.as(ann.phoneNumber);
  const everyone = [...server.world.members.values()].filter(({ id }) => id !== ann.userId);
  const userIdList = everyone.map(({ id }) => id);
  const { chatId } = await me.groupCreate({ groupName: "Lunch", userIdList });
  const { msgId } = await me.msgSend({ chatId, ...textMsg("Noodles?") });
  const [emoji] = (await me.emojiInitListGet({})).emojiList;
  // Bob has to be among these ten, since he is later expected as "已读" and in the list of
  // reactions, while 李春艳 and 郑凯 must not be.
  const readers = everyone.slice(0, 10);
  for (const { account } of readers) {
    const reader = server.as(account.phone);
    await reader.msgRead({ msgIdList: [msgId] });
    await reader.msgReaction({ msgId, emojiId: emoji?.emojiId });
  }

  await openChat(ann, "Lunch");
  const { page } = ann;
  await page.getByRole("button", { name: "等143人" }).click();
  const peoplePage = page.locator("[data-page='/chat/message/people']");
  await expect(peoplePage.getByRole("listitem").first()).toContainText(
    everyone[0]?.base.userName ?? "",
  );
  await peoplePage.getByRole("button", { name: "返回" }).click();

  // Only the first request fails, so "重试" gets a real answer.
  server.interfere("msgReadUserGet", { fail: 500, times: 1 });
  await page.getByRole("button", { name: "多人已读" }).click();
  const readPage = page.locator("[data-page='/chat/message/readUser']");
  await expect(readPage).toContainText("加载失败");
  await readPage.getByRole("button", { name: "重试" }).click();
  await expect(readPage.getByRole("tab")).toHaveText(["已读(10)", "未读(133)"]);
  await expect(readPage.getByRole("listitem").first()).toContainText(
    readers[0]?.base.userName ?? "",
  );
  await readPage.getByRole("tab", { name: "未读" }).click();
  await expect(readPage.getByText("郑凯")).toBeVisible();
  // Collects each person asked for as a member of this chat. With 143 people the limit is 71.5, so
  // fetching the whole list at once would fail. It is measured before the searches, which look
  // beyond the rows in sight.
  const fetched = server.asked("userGet").flatMap(({ itemList }) => itemList);
  const members = fetched.filter(({ chatIdList }) => chatIdList.includes(chatId));
  expect(members.length, "only those in sight").toBeLessThan(userIdList.length / 2);

  const search = readPage.getByRole("searchbox");
  await search.fill("李");
  const row = (name: string) => readPage.getByRole("listitem").filter({ hasText: name });
  // The tab "未读" is still chosen, yet Bob, who has read it, is found: the search covers both tabs
  // and tells the state in each row.
  await expect(row(bob.name)).toContainText("已读");
  await expect(row("李春艳")).toContainText("未读");
  await search.fill("");
  await expect(readPage.getByText("郑凯")).toBeVisible();
  await readPage.getByRole("button", { name: "关闭" }).click();

  await page.getByRole("button", { name: "等10人" }).click();
  const reactionPage = page.locator("[data-page='/chat/message/reactionUser']");
  await expect(reactionPage.getByRole("listitem").filter({ hasText: bob.name })).toBeVisible();
  await reactionPage.getByRole("searchbox").fill("李春");
  // The search also finds people who haven't reacted, and says so beside the name.
  await expect(reactionPage.getByRole("listitem")).toHaveText("李春艳未互动");
});
