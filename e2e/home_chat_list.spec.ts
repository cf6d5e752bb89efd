/*
 * Checks the list of chats on the home page: its order, unread numbers, menu, scrolling, tabs and
 * the notices above it. `home` opens the app and waits for the list, `rows` and `row` find chats
 * in it, and `groupsOf` fills it when a test needs a long one. The news comes from the server
 * side, by `talk`, `server.as` or straight into the server's world, while the page under test
 * stays open. Tests about places measure a row before and after, so nothing else may move in
 * between.
 */
import type { Page } from "@playwright/test";
import { styleToken } from "~/base/token";
import * as dto from "~/dto";
import type { LocalServer } from "../server";
import { textMsg } from "../server/testing/messages";
import { postMsg } from "../server/world/posting";
import { setClock } from "./clock";
import { expect, test } from "./fixtures";
import { begin } from "./member";
import { onPage } from "./on_screen";
import { openApp } from "./open_app";
import type { Phone } from "./phone";
import { scrollTo } from "./scroll_to";
import { signedInBefore } from "./signed_in_before";
import { numbers, talk } from "./talk";

/** Someone sees the list of their chats. */
async function home(phone: Phone): Promise<Page> {
  await openApp(phone);
  // Without this wait a test could look at a list that is still empty.
  await rows(phone.page).first().waitFor();
  return phone.page;
}

const rows = (page: Page) => page.getByRole("listitem");
/**
 * A chat is found by the whole name of its button and not by the row's text, since a message in
 * another row may contain the same name.
 */
const row = (page: Page, name: string) =>
  rows(page).filter({ has: page.getByRole("button", { name, exact: true }) });

/** Both are in so many more groups. Gives their ids; the last one is on top. */
async function groupsOf(server: LocalServer, owner: Phone, member: Phone, count: number) {
  const chatIds: string[] = [];
  // The groups are made one after another, since the order in which they are made decides their
  // order in the list.
  for (const number of numbers(1, count)) {
    const group = { groupName: `第 ${number} 组`, userIdList: [member.userId] };
    chatIds.push((await server.as(owner.phoneNumber).groupCreate(group)).chatId);
  }
  return chatIds;
}

/** The number on the message tab, which leaves out muted chats. */
async function unreadIn(page: Page): Promise<number> {
  const tab = page.getByRole("navigation").getByRole("button", { name: "消息" });
  // The number comes before the label, so "3消息" gives 3. Without a number the text isn't one,
  // `parseInt` gives NaN, and the result is 0.
  return Number.parseInt(await tab.innerText(), 10) || 0;
}

async function chooseInMenu(page: Page, chatName: string, entry: string) {
  await row(page, chatName).click({ button: "right" });
  await page.getByRole("menuitem", { name: entry }).click();
}

test("a message puts its chat on top with a red number, until it is read", async ({
  server,
  ann,
  bob,
}) => {
  const page = await home(bob);
  // This chat is pinned and would stay above whatever gets a message.
  await chooseInMenu(page, "新版本小分队", "取消置顶");
  const { say } = await talk(server, ann, bob);
  await say("午饭吃什么？");
  // The row's text in one line: one unread, the name, the time, the message.
  await expect(rows(page).first()).toHaveText(/^1张三.*\d\d:\d\d午饭吃什么？$/);
  // Read after the first message, so it includes that one. If it is 5 here, the second message
  // makes it 6, and reading both leaves 4, which is `unread - 1`.
  const unread = await unreadIn(page);
  await say("面还是饭？");
  await expect(rows(page).first()).toHaveText(/^2张三.*面还是饭？$/);
  await expect.poll(() => unreadIn(page)).toBe(unread + 1);

  await row(page, "张三").click({ position: { x: 40, y: 34 } }); // on the picture, as anywhere else
  await expect(page.getByRole("heading", { name: "张三" })).toBeVisible();
  await page.goBack();
  // The row begins with the name again, so the number in front of it has gone.
  await expect(row(page, "张三")).toHaveText(/^张三/);
  await expect.poll(() => unreadIn(page)).toBe(unread - 1);
});

test("the menu of a chat pins, mutes, folds, marks and hides it", async ({ server, ann, bob }) => {
  const page = await home(bob);
  const { say } = await talk(server, ann, bob);
  await say("在吗");
  await expect(row(page, "张三")).toHaveText(/^1张三/);
  const choose = (entry: string) => chooseInMenu(page, "张三", entry);

  await choose("标为已读");
  await expect(row(page, "张三")).toHaveText(/^张三/);
  await choose("标为未读");
  // No message has come. The mark alone shows as 1.
  await expect(row(page, "张三")).toHaveText(/^1张三/);
  await choose("置顶");
  await expect(rows(page).first()).toHaveText(/张三/);

  const unread = await unreadIn(page);
  await choose("消息免打扰");
  // The chat had one unread, so muting takes exactly that off the tab, and the next choice gives
  // it back.
  await expect.poll(() => unreadIn(page)).toBe(unread - 1);
  const spoken = page.getByRole("button", { name: "张三", exact: true });
  // What the row shows by signs and colours has to be there in words for a screen reader too.
  await expect(spoken).toHaveAccessibleDescription(/^1 条未读, 已置顶, 免打扰 .*在吗/);
  await choose("取消免打扰");
  await expect.poll(() => unreadIn(page)).toBe(unread);

  await choose("加入待办");
  await choose("折叠聊天");
  // Folding takes the chat out of the main list, though it was also put on the to-do list. The
  // loop finds it in both other tabs.
  await expect(row(page, "张三")).toBeHidden();
  for (const tab of ["待办", "折叠"]) {
    await page.getByRole("tab", { name: tab }).click();
    // A list of one pattern demands exactly one row.
    await expect(rows(page)).toHaveText([/张三/]);
  }
  // The loop has ended on the tab of folded chats, so unfolding the chat empties the list in
  // sight.
  await choose("取消折叠");
  await expect(page.getByText("暂无聊天")).toBeVisible();

  await page.getByRole("tab", { name: "消息" }).click();
  await choose("隐藏聊天");
  await expect(row(page, "张三")).toBeHidden();
  // Hiding lasts until the next message, which brings the chat back.
  await say("还在吗");
  await expect(row(page, "张三")).toHaveText(/还在吗\s*$/);
});

test("a group that I was removed from says so on top, and can be hidden", async ({
  server,
  ann,
  bob,
}) => {
  const group = { groupName: "Lunch", userIdList: [bob.userId] };
  const { chatId } = await server.as(ann.phoneNumber).groupCreate(group);
  const page = await home(bob);
  // As above, the pinned chat has to make room, so that the group can come first.
  await chooseInMenu(page, "新版本小分队", "取消置顶");
  const removal = { chatId, userIdList: [bob.userId], isRemove: true };
  await server.as(ann.phoneNumber).groupMemberListUpdate(removal);
  await expect(rows(page).first()).toHaveText(/Lunch.*你已被移出群聊/);
  await chooseInMenu(page, "Lunch", "隐藏聊天");
  await expect(row(page, "Lunch")).toBeHidden();
});

test("a name that looks like markup forges nothing", async ({ server, ann, bob }) => {
  // The name is written just as the app writes its own red mark. It goes straight into the
  // server's record of Ann.
  const forged = styleToken("[有人@我]", { red: true });
  const her = server.world.member(ann.userId);
  her.base = dto.change(her.base, { userName: forged });
  const group = { groupName: "{{user:1}}", userIdList: [bob.userId] };
  const { chatId } = await server.as(ann.phoneNumber).groupCreate(group);
  await server.as(ann.phoneNumber).msgSend({ chatId, ...textMsg("{{url:a.cn}} 你好") });

  const page = await home(bob);
  // All three, the sender's name, the group's name and the message, must appear letter by letter,
  // with nothing in them turned into a style, a person or a link.
  await expect(row(page, group.groupName)).toContainText(`${forged}: {{url:a.cn}} 你好`);
});

test("news from a newer server don't hide what is said next", async ({ server, ann, bob }) => {
  const { world } = server;
  const hers = server.as(ann.phoneNumber);
  const { chatId } = await hers.groupCreate({ groupName: "Lunch", userIdList: [bob.userId] });
  const { chat, member } = world.membership(world.member(ann.userId), chatId);
  // A kind of update that the app doesn't know, which is why the cast is needed. The message is
  // posted into the server's world and not sent through a call.
  const updateType = 99 as dto.ChatUpdateType;
  const value = dto.make(dto.MsgChatUpdateNotifySchema, { operatorId: ann.userId, updateType });
  postMsg(world, chat, member, { body: { case: "chatUpdateNotify", value } });

  const page = await home(bob);
  await expect(row(page, "Lunch")).toContainText("[不支持的消息类型]");
  // The unknown message was the latest one until now. The preview has to move on to the next.
  await hers.msgSend({ chatId, ...textMsg("面还是饭？") });
  await expect(row(page, "Lunch")).toContainText("张三: 面还是饭？");
});

test("a lost connection is told after 8 seconds, until it is back", async ({ server, bob }) => {
  // The page's clock runs four times as fast, so the 8 seconds take about two.
  await setClock(bob, { speed: 4 });
  const page = await home(bob);
  const alert = page.getByRole("button", { name: "连接已断开" });
  // Measured while the connection is up, to compare with the place of the same row when the alert
  // has come.
  const before = await rows(page).first().boundingBox();
  await server.suspend();
  await expect(alert).toBeVisible();
  expect(await rows(page).first().boundingBox(), "nothing moves under a finger").toEqual(before);
  await alert.click(); // later it may have gone by itself
  await server.resume();
  await expect(alert).toBeHidden();
});

test("the next start shows my chats before the server answers", async ({ server, bob }) => {
  const { page } = bob;
  // The length of everything in the local storage, as a measure of how much has been kept.
  const stored = () => page.evaluate(() => JSON.stringify(localStorage).length);
  await signedInBefore(bob);
  const before = await stored();
  await page.goto("/");
  await expect(row(page, "张三")).toContainText("收到");
  // The chats are stored some time after they are shown. A reload before that would find nothing,
  // so the test waits until there are 10,000 characters more.
  await expect.poll(stored).toBeGreaterThan(before + 10_000);

  // The server is silent before the page loads again, so whatever shows now was kept on the phone.
  await server.suspend();
  await page.reload();
  await expect(row(page, "张三")).toBeVisible();
  await expect(row(page, "张三"), "messages aren't kept").not.toContainText("收到");
  await server.resume();
  await expect(row(page, "张三")).toContainText("收到");
});

test("a double tap leads to the next unread chat, the title back to the top", async ({
  server,
  ann,
  bob,
}) => {
  const her = server.as(ann.phoneNumber);
  const { chatIdList } = await her.chatListGet({ limit: 100n });
  // All chats are marked as read first, so that the last one in the list is the only one with a
  // number.
  for (const chatId of chatIdList) await her.chatUnreadMark({ chatId, markUnread: false });
  await her.chatUnreadMark({ chatId: chatIdList.at(-1), markUnread: true });
  const userIdList = [ann.userId];
  // Forty more groups make the list so long that the unread chat is out of sight.
  for (let i = 1; i <= 40; i++) {
    await server.as(bob.phoneNumber).groupCreate({ groupName: `第 ${i} 组`, userIdList });
  }

  const page = await home(ann);
  // The size is read from the attribute and not by counting rows. With 10 chats before, it would
  // be 50. This also waits until the new groups are known.
  await expect(rows(page).first()).toHaveAttribute("aria-setsize", String(chatIdList.length + 40));
  const top = row(page, "产品研发群");
  await expect(top).toBeInViewport();
  await page.getByRole("navigation").getByRole("button", { name: "消息" }).dblclick();
  // The row whose text begins with 1 is the one marked above. The list must have scrolled to it,
  // so the top is out of view.
  await expect(rows(page).filter({ hasText: /^1/ })).toBeInViewport();
  await expect(top).not.toBeInViewport();

  await page.getByRole("button", { name: "Lumora" }).click();
  await expect(top).toBeInViewport();
});

test("in large type a double tap puts the next unread chat on top too", async ({
  server,
  ann,
  bob,
}) => {
  const chatIds = await groupsOf(server, ann, bob, 60);
  const his = server.as(bob.phoneNumber);
  const { chatIdList } = await his.chatListGet({ limit: 100n });
  for (const chatId of chatIdList) await his.chatUnreadMark({ chatId, markUnread: false });
  // Index 20 is group 21, since the names count from 1.
  await his.chatUnreadMark({ chatId: chatIds[20], markUnread: true });

  // The script is set up before the page loads, so the app starts with the large type. Rows are
  // higher then, and a jump worked out from their usual height would miss.
  await bob.page.addInitScript(() =>
    document.addEventListener("DOMContentLoaded", () =>
      document.documentElement.style.setProperty("--font-scale", "1.55"),
    ),
  );
  const page = await home(bob);
  await page.getByRole("navigation").getByRole("button", { name: "消息" }).dblclick();
  const belowTop = () =>
    row(page, "第 21 组").evaluate((element) => {
      // The distance is taken from the list that scrolls, not from the window, as other things lie
      // above the list.
      const list = element.closest("[data-pulls]") ?? element;
      return element.getBoundingClientRect().top - list.getBoundingClientRect().top;
    });
  // With 0 digits this allows less than half a pixel.
  await expect.poll(belowTop).toBeCloseTo(0, 0);
});

test("who reads further down the chats stays there while others get news", async ({
  server,
  ann,
  bob,
}) => {
  const her = server.as(ann.phoneNumber);
  const chatIds = await groupsOf(server, ann, bob, 40);
  const page = await home(bob);
  const read = row(page, "第 20 组");
  await scrollTo(read, "down");
  const place = await read.boundingBox();
  // The position in the whole list, which changes when chats move above this one, even if the row
  // stays where it is on the screen.
  const index = Number(await read.getAttribute("data-index"));

  // Groups 1 and 2 are the oldest and lie below group 20. A message lifts both above it, so its
  // index grows by 2.
  for (const chatId of chatIds.slice(0, 2)) await her.msgSend({ chatId, ...textMsg("news") });
  await expect(read).toHaveAttribute("data-index", String(index + 2));
  // The index was checked first, so the news has surely arrived when the places are compared.
  expect(await read.boundingBox()).toEqual(place);

  await read.click();
  await expect(onPage(page, "/chat")).toBeVisible();
  await page.goBack();
  await expect(onPage(page, "/chat")).toHaveCount(0);
  // Scrolling by the height of one row puts group 19, the next one down, exactly where group 20
  // was.
  await page.mouse.wheel(0, place?.height ?? 0);
  const next = row(page, "第 19 组");
  await expect.poll(() => next.boundingBox()).toEqual(place);
  // A third old group rises past them while the list stands at this new place.
  await her.msgSend({ chatId: chatIds[2] ?? "", ...textMsg("news") });
  await expect(read).toHaveAttribute("data-index", String(index + 3));
  // This tap lands on the spot where group 20 was tapped, but opens another chat. It must not be
  // taken for a repeat of the first.
  await next.click();
  await expect(onPage(page, "/chat"), "where another was tapped before").toBeVisible();
});

test("keys scroll on when the chat that has the focus is out of sight", async ({
  server,
  ann,
  bob,
}) => {
  await groupsOf(server, ann, bob, 60);
  const page = await home(bob);
  // The group made last is on top, so the focus starts at one end and the key has to lead to the
  // other.
  await row(page, "第 60 组").getByRole("button").focus();
  // The key is pressed again until the first group is in sight, with 200 ms to look after each
  // press. On the way the focused row leaves the view, and the scrolling must not stop there.
  await expect(async () => {
    await page.keyboard.press("PageDown");
    await expect(row(page, "第 1 组")).toBeInViewport({ timeout: 200 });
  }).toPass();
});

test("my custom groups show their chats, and can be changed", async ({ server, ann }) => {
  const her = server.as(ann.phoneNumber);
  const { chatIdList } = await her.chatListGet({ limit: 4n });
  // The name serves as the id too. An id that is undefined, as when there are fewer chats than
  // expected, is left out.
  const group = (chatGroupName: string, ...chatIds: (string | undefined)[]) => ({
    chatGroupId: chatGroupName,
    chatGroupName,
    chatIdList: chatIds.flatMap((id) => id ?? []),
  });
  const chatCustomGroupList = [
    group("项目", chatIdList[0], chatIdList[1]),
    group("朋友", chatIdList[2]),
  ];
  await her.chatCustomGroupInfoUpdate({ chatCustomGroupInfo: { chatCustomGroupList } });

  const page = await home(ann);
  await page.getByRole("tab", { name: "分组" }).click();
  await expect(rows(page)).toHaveCount(2);
  await rows(page).first().click({ button: "right" });
  await page.getByRole("menuitem", { name: "从分组中删除" }).click();
  await page.getByRole("button", { name: "确定" }).click();
  // The first group had two chats, and one is taken out of it, not out of the chat list.
  await expect(rows(page)).toHaveCount(1);

  await page.getByRole("button", { name: "更多" }).click();
  await page.getByRole("menuitem", { name: "编辑当前分组名称" }).click();
  await page.getByRole("textbox").fill("工作");
  await page.getByRole("button", { name: "保存" }).click();
  // The button with the current group's name, already the new one, opens the choice of groups.
  await page.getByRole("button", { name: "工作" }).click();
  await page.getByRole("button", { name: "朋友" }).click();
  await expect(page.getByRole("button", { name: "朋友" })).toBeVisible();

  await page.getByRole("button", { name: "更多" }).click();
  await page.getByRole("menuitem", { name: "删除当前分组" }).click();
  await page.getByRole("button", { name: "确定" }).click();
  // The deleted group was the one in view, so the other takes its place, with the one chat that
  // was left in it.
  await expect(page.getByRole("button", { name: "工作" })).toBeVisible();
  await expect(rows(page)).toHaveCount(1);

  await page.getByRole("button", { name: "更多" }).click();
  await page.getByRole("menuitem", { name: "删除当前分组" }).click();
  await page.getByRole("button", { name: "确定" }).click();
  // With the last group gone, the tab offers to make a new one.
  await page.getByRole("button", { name: "新建分组" }).click();
  await page.getByRole("textbox").fill("客户");
  await page.getByRole("button", { name: "保存" }).click();
  await expect(page.getByRole("button", { name: "客户" })).toBeVisible();
});

test("I see where else I am signed in, and end it from here", async ({ ann, cat }) => {
  const page = await home(ann);
  // The number includes the phone that she is holding.
  const bar = page.getByRole("button", { name: "2 个设备已登录Lumora" });
  const chat = row(page, "李四");
  await expect(chat).toBeVisible();
  const place = await chat.boundingBox();

  // The news waits until she comes back to the list: it would move the chat that she is about to tap.
  await begin(cat, ann);
  // That nothing happens can't be polled for, so the news gets a full second to do harm.
  await page.waitForTimeout(1000);
  expect(await chat.boundingBox()).toEqual(place);
  // Going into a chat and back is what lets the bar appear.
  await chat.click();
  await page.getByRole("button", { name: "返回" }).click();
  await expect(bar).toBeVisible();

  await bar.click();
  await page.getByRole("button", { name: "退出登录" }).click();
  await page.getByRole("button", { name: "确定" }).click();
  await expect(page.getByRole("button", { name: "退出登录" })).toBeHidden();
  await page.getByRole("button", { name: "返回" }).click();
  await expect(chat).toBeVisible();
  // The other device is signed out and one is left, so there is nothing more to tell.
  await expect(bar).toBeHidden();
});
