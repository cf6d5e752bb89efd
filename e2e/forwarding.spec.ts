/*
 * Ann picks three messages in her chat with Bob and forwards them with a note to a group and to
 * Cat, then tries to forward one message that is recalled on the way. What she does goes through
 * her page, while `me` calls the server with her number to read the chats and to recall. The first
 * round goes through while `msgSend` is held. The second needs the first one's result, since its
 * last check is that the group still ends with that note.
 */
import { PullDirection } from "~/dto";
import { textOfMsg } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { openChat } from "./open_chat";
import { talk } from "./talk";
import { reads } from "./toasts";

test("three messages go to two chats with one note for each", async ({ server, ann, bob, cat }) => {
  const me = server.as(ann.phoneNumber);
  const { chatId: groupId } = await me.groupCreate({ groupName: "Lunch" });
  const { id: catsChatId } = await talk(server, ann, cat);
  const { say } = await talk(server, ann, bob);
  // `say` gives back the ids of what it sent. The id of "one" is kept for the recall near the end.
  const [first = ""] = await say("one", "two", "three");
  const latestIn = async (chatId: string) => {
    // Four is the three messages and the note, so one message too many would push "one" out of the
    // answer and fail the comparison. The answer has the newest first, hence the `reverse`.
    const latest = { chatId, direction: PullDirection.LATEST, limit: 4n };
    return (await me.msgPullByChat(latest)).msgList.map(textOfMsg).reverse();
  };

  await openChat(ann, bob.name);
  const { page } = ann;
  const tap = (name: string) => page.getByRole("button", { name, exact: true }).click();
  const list = page.locator("[data-page='/chat'] li");
  const tick = (text: string) =>
    list
      .filter({ has: page.getByText(text, { exact: true }) })
      .getByRole("checkbox")
      .click();
  await list.getByText("two", { exact: true }).click({ button: "right" });
  await page.getByRole("menuitem", { name: "多选" }).click();
  // The ticks go "two", "three", "one", but the chats must get them in the order in which they
  // were said.
  await tick("three");
  await tick("one");
  await tap("转发");
  await tap("逐条转发");
  await tap("多选");
  await page.getByRole("checkbox", { name: /^Lunch/ }).click();
  await page.getByRole("checkbox", { name: /^王五/ }).click();
  await tap("确定 (2)");
  await page.getByRole("dialog").getByRole("textbox").fill("from the kitchen");
  const { until, goOn } = heldUp();
  server.interfere("msgSend", { until });
  await tap("发送");
  await page.goBack(); // she doesn't wait for it
  // A trial click waits until the button could be clicked and then leaves it alone. It shows that
  // the page is usable while `msgSend` is still held.
  await page.getByRole("button", { name: "取消", exact: true }).click({ trial: true });
  goOn();
  await reads(page, "转发成功");
  server.interfere("msgSend", {});
  await expect(
    page.getByRole("textbox", { name: "输入消息" }),
    "nothing is selected",
  ).toBeVisible();
  for (const chatId of [groupId, catsChatId]) {
    expect(await latestIn(chatId)).toEqual(["one", "two", "three", "from the kitchen"]);
  }

  // What is recalled while one chooses stays where it is, also at the next try.
  await list.getByText("one", { exact: true }).click({ button: "right" });
  await page.getByRole("menuitem", { name: "转发" }).click();
  // This runs inside the page, so no round trip lies between the tap and the look. It waits frame
  // by frame for the dialog's last button, then asks what lies 20 pixels inside its corner, where
  // a second tap could land.
  const secondTap = await page.getByRole("button", { name: /^Lunch/ }).evaluate(async (row) => {
    (row as HTMLElement).click();
    const lastButton = () => document.querySelector("[role=dialog] button:last-child");
    while (!lastButton()) await new Promise(requestAnimationFrame);
    const { x = 0, y = 0 } = lastButton()?.getBoundingClientRect() ?? {};
    return document.elementFromPoint(x + 20, y + 20)?.textContent;
  });
  expect(secondTap, "a double tap on a chat sends nothing").not.toBe("发送");
  await page.getByPlaceholder("留言").fill("sorry");
  await page.evaluate(() => history.back());
  await expect(page.getByPlaceholder("留言")).toHaveCount(0);
  await page.getByRole("button", { name: /^Lunch/ }).click();
  await expect(page.getByPlaceholder("留言"), "what one has written stays").toHaveValue("sorry");
  await page.getByPlaceholder("留言").clear();
  // One failure only, so the next send reaches the server and meets the recall instead.
  server.interfere("msgSend", { fail: 500, times: 1 });
  await tap("发送");
  await reads(page, "转发失败");
  await page
    .getByRole("button", { name: /^Lunch/ })
    .last()
    .click();
  await me.msgRecall({ msgIdList: [first] });
  await expect(page.getByRole("dialog")).toContainText("转发内容已撤回");
  await tap("发送");
  await reads(page, /已撤回消息/);
  // Neither the failed try nor the one after the recall has added anything to the group.
  expect((await latestIn(groupId)).at(-1)).toBe("from the kitchen");
});
