/*
 * Follows a user's card through the browser: reached from a chat, it leads on to writing to
 * someone, noting things about them, banning them and passing their card on. The tests act on
 * pages by role and visible name, then often compare the result with the test server: `world`
 * holds what is stored, and `asked` lists the requests that a page has sent. Calls through
 * `server.as` set the scene or change it while a page is open. The test about the earliest end of
 * a ban needs no chat and works on the gallery page with a fixed clock.
 */
import type { Page } from "@playwright/test";
import * as dto from "~/dto";
import { changeGroup } from "../server/testing/change_group";
import { textMsg } from "../server/testing/messages";
import { chooseFiles } from "./choose_files";
import { expect, test } from "./fixtures";
import { pageAtRest } from "./on_screen";
import { openChat } from "./open_chat";
import { pictureFile } from "./picture_file";
import { reads } from "./toasts";

const { GROUP_ALLOW_ADMIN } = dto.GroupAllowType;
/**
 * Taps the last button in the document that has exactly this name. The button is awaited before
 * the motion is checked: until a sheet appears nothing moves, and a count of zero would prove
 * nothing.
 */
const tap = async (page: Page, name: string) => {
  const button = page.getByRole("button", { name, exact: true }).last();
  await button.waitFor();
  await expect(page.locator("[data-moving]"), "a sheet has come up").toHaveCount(0);
  await button.click();
};

test("a card opens wherever someone shows, and leads to their chat unless the group forbids it", async ({
  server,
  ann,
  bob,
}) => {
  const owner = server.as(bob.phoneNumber);
  const userIdList = [ann.userId];
  const { chatId } = await owner.groupCreate({ groupName: "Lunch", userIdList });
  await owner.msgSend({ chatId, ...textMsg("Noodles?") });
  await changeGroup(owner, chatId, { info: { groupAllowPrivateChat: GROUP_ALLOW_ADMIN } });

  const membership = server.world.member(bob.userId).chats.get(chatId);
  if (!membership) throw new Error("Bob is no member");
  // Read as milliseconds, this end falls at the start of 2100, so it has not run out when the card
  // is drawn and competes with the permanent ban.
  const leftBehind = { isPermanentlyBanned: true, temporaryBanExpiresAt: 4_102_444_800_000n };
  const groupUserBase = dto.change(membership.base.groupUserBase, leftBehind);
  membership.base = dto.change(membership.base, { groupUserBase });

  await openChat(ann, "Lunch");
  const { page } = ann;
  const card = pageAtRest(page, "/userCard/info");
  const chat = pageAtRest(page, "/chat");
  await chat.getByRole("button", { name: bob.name, exact: true }).first().click();
  await expect(card).toContainText("lisi@xinghe.example");
  await expect(card.getByText("永久禁言中"), "whatever end an earlier ban had").toBeVisible();
  await card.getByRole("button", { name: "发消息" }).click();
  await reads(page, "无权限");

  await owner.groupManagerUpdate({ chatId, userIdList, isRemove: false });
  // Ann has become a manager while the card is open. The chat page beneath must show it before the
  // next tap, which could otherwise still be refused for her old role.
  await expect(page.locator("[data-page='/chat']")).toContainText("管理员");
  await tap(page, "发消息");
  await expect(chat.getByRole("heading", { name: bob.name })).toBeVisible();
  await chat.getByRole("button", { name: "查看名片", exact: true }).click();
  await expect(card.getByRole("heading", { name: bob.name })).toBeVisible();
});

test("what I note about someone shows everywhere, and no failure loses any of it", async ({
  server,
  ann,
  bob,
}) => {
  const me = server.as(ann.phoneNumber);
  const notes = () => server.world.member(ann.userId).notes.get(bob.userId);
  const friendIntro = "Likes tea";
  const friendBase = { isStarFriend: true };
  // The star and the intro are there beforehand, so that the checks below can tell whether saving
  // a remark and a picture keeps them.
  await me.friendUpdate({ userId: bob.userId, friendBase, friendInfo: { friendIntro } });

  const { page } = ann;
  await openChat(ann, bob.name);
  await tap(page, "查看名片");
  await tap(page, "资料设置");
  await tap(page, "备注和描述");
  await page.getByRole("textbox", { name: "备注" }).fill(" 小李 ");
  const add = page.getByRole("button", { name: "添加名片或相关图片" }).last();
  await chooseFiles(add, pictureFile("card.png", 100));
  await tap(page, "确定 (1)");
  // The picture is uploaded before the update is sent, so this failure must hold back the update
  // too. It happens once, and a later tap on save gets past it.
  server.interfere("fileUploadPrepare", { fail: 500, times: 1 });
  await tap(page, "保存");
  await reads(page, "操作失败");
  // `asked` leaves out what went through `server.as`: the update made for Ann above is not in the
  // list.
  expect(server.asked("friendUpdate"), "nothing goes without the picture").toEqual([]);

  server.interfere("friendUpdate", { fail: 40000010, times: 1 }); // as if it had changed elsewhere
  // One tap has to do: the update is refused once, yet success is awaited without another tap, so
  // the app itself must send it again.
  await tap(page, "保存");
  await reads(page, "保存成功！");
  expect(notes()?.base).toMatchObject({ friendRemark: "小李", isStarFriend: true });
  expect(notes()?.info).toMatchObject({
    friendIntro,
    friendIntroImageList: [{ imageWidth: 100n }],
  });

  const saved = server.asked("friendUpdate").length;
  await tap(page, "备注和描述");
  await add.tap();
  await pageAtRest(page, "/media/picker").waitFor();
  await page.goBack();
  await tap(page, "保存");
  // The page must have closed before the requests are counted, or the count could be taken before
  // saving has done its work.
  await expect(add).toHaveCount(0);
  expect(server.asked("friendUpdate"), "no picture was chosen").toHaveLength(saved);

  await page.getByRole("switch", { name: "设为星标朋友" }).click();
  await expect
    .poll(() => notes()?.base)
    .toMatchObject({ friendRemark: "小李", isStarFriend: false });
  // The second tap still meets the page that is closing.
  await pageAtRest(page, "/userCard/setting").evaluate((setting) => {
    // Both clicks run in one script, so the page cannot be drawn anew between them. The second
    // must lead nowhere: the card is expected at rest right after.
    setting.querySelector<HTMLElement>("[aria-label=返回]")?.click();
    setting.querySelector<HTMLElement>("main button")?.click();
  });
  await pageAtRest(page, "/userCard/info").getByRole("button", { name: "返回" }).click();
  await expect(pageAtRest(page, "/chat").getByRole("heading")).toHaveText("小李");
  await pageAtRest(page, "/chat").getByRole("button", { name: "返回" }).click();
  await expect(page.getByRole("button", { name: "小李", exact: true })).toBeVisible();
});

test("a group's owner bans someone from their card", async ({ server, ann, bob }) => {
  const owner = server.as(ann.phoneNumber);
  const userIdList = [bob.userId];
  const { chatId } = await owner.groupCreate({ groupName: "Lunch", userIdList });
  await server.as(bob.phoneNumber).msgSend({ chatId, ...textMsg("Noodles?") });
  const { page } = ann;
  await openChat(ann, "Lunch");
  await tap(page, bob.name);
  await tap(page, "资料设置");
  const cell = page.getByRole("button", { name: "设置禁言" });

  // The second tap comes before the sheet is drawn.
  await cell.evaluate((button: HTMLElement) => {
    // Separate Playwright clicks could leave time for the sheet to come up, so both are made
    // within one script.
    button.click();
    button.click();
  });
  await tap(page, "1 天");
  await expect(cell).toHaveAccessibleName(/禁言中/);
  await cell.click();
  await tap(page, "修改禁言时长");
  await tap(page, "永久");
  // The cell has shown a ban since the first one, so its name cannot tell when this one is sent.
  // The number of requests can.
  await expect.poll(() => server.asked("groupMemberBan").length).toBe(2);
  await cell.click();
  await tap(page, "修改禁言时长");
  await tap(page, "自定义");
  await page.getByLabel("日期").fill("2099-03-01");
  await page.getByLabel("时间").fill("08:30");
  await tap(page, "确定");
  await expect.poll(() => server.asked("groupMemberBan").length).toBe(3);
  await cell.click();
  await tap(page, "解除禁言");
  await expect(cell).not.toHaveAccessibleName(/禁言中/);

  // Months count from zero here, so 2 is March, as in the date filled in above.
  const until = BigInt(new Date(2099, 2, 1, 8, 30).getTime());
  // In the order sent: one day goes as a duration, 24 × 60 × 60 × 1000 = 86,400,000 ms; a
  // permanent ban as no duration with value 0; a chosen end as no duration with the moment itself.
  expect(server.asked("groupMemberBan").map(({ banInfo }) => banInfo)).toMatchObject([
    { isBan: true, isDuration: true, value: 86_400_000n },
    { isBan: true, isDuration: false, value: 0n },
    { isBan: true, isDuration: false, value: until },
    { isBan: false },
  ]);
});

test("no ban ends before it has begun", async ({ page }) => {
  await page.clock.setFixedTime("2026-03-10T10:30:20+08:00");
  await page.goto("/gallery.html");
  await tap(page, "日期和时间");
  // The minute turns from 10:30 to 10:31 while the dialog is open. Confirming must measure against
  // the present, not against the time of opening, so what was offered then now lies below the
  // field's minimum.
  await page.clock.setFixedTime("2026-03-10T10:31:05+08:00");
  await tap(page, "确定");
  const time = page.getByLabel("时间");
  expect(await time.evaluate((field: HTMLInputElement) => field.validity.rangeUnderflow)).toBe(
    true,
  );
  // The first whole minute after 10:31:05, hence the earliest end that can be accepted.
  await time.fill("10:32");
  await tap(page, "确定");
  await reads(page, /10:32:00/);
});

test("Ann shares Bob's card with Cat, who writes to him", async ({ ann, bob, cat }) => {
  await openChat(ann, bob.name);
  await tap(ann.page, "查看名片");
  await tap(ann.page, "资料设置");
  await tap(ann.page, "分享名片");
  await ann.page.getByPlaceholder("搜索用户、聊天").fill(cat.name);
  await pageAtRest(ann.page, "/common/chat_selector")
    .getByRole("listitem")
    .first()
    .getByRole("button")
    .click();
  await tap(ann.page, "发送");
  await reads(ann.page, "个人名片发送成功");

  await openChat(cat, ann.name);
  await cat.page.getByRole("button", { name: "个人名片" }).last().click();
  // Tapping the card leaves the chat with Ann for the one with Bob. Without this wait the text
  // could be typed into the chat that is being left.
  await expect(pageAtRest(cat.page, "/chat").getByRole("heading")).toHaveText(bob.name);
  await cat.page.getByRole("textbox").fill("Ann says hello");
  await tap(cat.page, "发送");
  await openChat(bob, cat.name);
  await expect(bob.page.getByRole("listitem").last()).toContainText("Ann says hello");
});
