/*
 * Checks the pages on which chats, people and departments are chosen, reached through the app,
 * through the gallery page or by a call from the lab. Covered are searching, the limit on how many
 * may be chosen, lists that load as one scrolls, and sending to several chats when some calls
 * fail. Where the server is told to fail or delay with times: 1, it does so for a single call, so
 * the order of calls and interference decides which one is hit.
 */
import type { Page } from "@playwright/test";
import { writeMsgText } from "~/base/token";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { begin } from "./member";
import { tap } from "./on_screen";
import { openApp } from "./open_app";
import { talk } from "./talk";
import { reads } from "./toasts";

const entries = (page: Page) =>
  page.locator("[data-page='/common/chat_selector']").getByRole("listitem");

test("recent chats are there at once, and others are found by searching", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = ann;
  const her = server.as(ann.phoneNumber);
  const custom = { chatGroupId: "1", chatGroupName: "项目" };
  await her.chatCustomGroupInfoUpdate({ chatCustomGroupInfo: { chatCustomGroupList: [custom] } });
  const { chat } = await her.privateCreateOrGet({ userId: bob.userId });
  // The rest of the info is copied, so that folding the chat is the only change.
  const folded = { ...chat.chatUserInfo, isMinimize: true };
  await her.chatUserUpdate({ chatId: chat.chatId, chatUserInfo: folded });

  await openApp(ann);
  await page.getByRole("tab", { name: "分组" }).click();
  await tap(page, "添加聊天");
  await expect(entries(page).first(), "the pinned one").toHaveText(/^产品研发群/);
  await expect(entries(page).filter({ hasText: bob.name }), "a folded one").toBeVisible();

  await tap(page, "多选");
  await page.getByRole("checkbox", { name: bob.name }).click();
  server.interfere("globalNoneMsgSearch", { fail: 500, times: 1 });
  const search = page.getByPlaceholder("搜索用户、聊天");
  await search.fill("无");
  await tap(page, "重试");
  await expect(page.getByText("未找到满足条件的聊天")).toBeVisible();

  server.interfere("globalNoneMsgSearch", { answerDelayMs: 1000, times: 1 });
  await search.fill("");
  // Typed letter by letter, so the delay hits the search for "周" alone. Its answer comes after the
  // one for the full name and would bring "周末羽毛球" if it were still taken.
  await search.pressSequentially("周海涛");
  await expect(entries(page).first()).toHaveText(/^周海涛/);
  await expect(entries(page).nth(1)).toContainText("包含: 周海涛");
  await page.waitForTimeout(1000); // until the answer to the first letter is there
  await expect(entries(page).filter({ hasText: "周末羽毛球" })).toHaveCount(0);
  await page.getByRole("checkbox", { name: /^周海涛/ }).click();
  // Bob was ticked before the search and still counts.
  await tap(page, "确定 (2)");
  await expect(page.getByRole("listitem")).toHaveText([/周海涛/, /李四/]);
});

test("no more are chosen than may be, and all can be taken back", async ({ page }) => {
  await page.goto("/gallery.html");
  await tap(page, "three at most");
  // The space after the name keeps "小组 1" from also finding "小组 10".
  const row = (name: string) => page.getByRole("checkbox", { name: new RegExp(`^${name} `) });
  // A sent event skips the wait for an enabled element, which a click would do.
  await row("小组 2").dispatchEvent("click");
  await row("小组 3").dispatchEvent("click");
  await reads(page, "没有管理权限"); // fixed ones say nothing
  // The result below names group 1, which nobody clicked here. With it, 小组 4 and 小组 7 make three,
  // so 小组 8 is refused until 小组 4 is taken back.
  for (const name of ["小组 4", "小组 7", "小组 8"]) await row(name).click();
  await expect(page.getByRole("button", { name: "确定" })).toHaveText("确定 (3)");
  await expect(row("小组 2")).toBeChecked();
  await expect(row("小组 8")).not.toBeChecked();
  await page.getByRole("button", { name: "小组 4", exact: true }).click();
  await row("小组 8").click();
  await tap(page, "确定 (3)");
  await reads(page, "group 1 group 7 group 8");

  await tap(page, "one or several");
  await tap(page, "多选");
  await row("小组 1").click();
  await expect(page.getByRole("button", { name: "单选" })).toBeHidden();
  // Single choice is offered again only once nothing is ticked.
  await row("小组 1").click();
  await tap(page, "单选");
  await page.getByRole("button", { name: /^小组 1 / }).click();
  await reads(page, "group 1");
});

test("departments and groups show all their people as one scrolls", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = ann;
  const found = await server.as(ann.phoneNumber).groupSearch({ search: "星河科技全员群" });
  const everybody = found.resultList[0]?.chat.chatId ?? "";
  await begin(ann);
  await ann.lab(
    async ({ screens }, { everybody, id }) => {
      // Not awaited, so the lab call returns while the page is open. The second selector, with the
      // members of the group, opens when the first one is confirmed.
      const { chatSelect } = await screens.show();
      void chatSelect({
        from: "contacts",
        types: ["USER", "GROUP", "DEPARTMENT"],
        multiple: true,
        selected: [{ type: "USER", id }],
      }).then(() => chatSelect({ from: { membersOf: everybody }, types: ["USER"] }));
    },
    { everybody, id: bob.userId },
  );
  const scrollThrough = async (...counts: number[]) => {
    // The size of the set tells how many rows are loaded. For 30, 60, 90, 100 each scroll to the
    // end brings 30 more, and the last one the remaining 10.
    for (const count of counts) {
      await expect(entries(page).first()).toHaveAttribute("aria-setsize", String(count));
      await entries(page)
        .last()
        .evaluate((row) => row.closest("[data-pulls]")?.scrollBy(0, 1e9));
    }
  };

  await tap(page, "组织部门");
  const box = page.getByRole("checkbox", { name: /^产品研发中心 ?\(\d+\)$/ });
  await expect(box, "read out without the button beside it").toBeVisible();
  const enter = async (name: string) =>
    entries(page).filter({ hasText: name }).getByRole("button", { name: "下级" }).click();
  await enter("客户服务中心");
  await enter("客服热线");
  await expect(page.getByRole("navigation")).toHaveText(/组织部门>客户服务中心>客服热线$/);
  await scrollThrough(30, 60, 90, 100);
  await entries(page).last().getByRole("checkbox").click();

  await tap(page, "组织部门");
  await expect(entries(page).first()).toContainText("产品研发中心");
  await tap(page, "已选择");
  const chosen = page.locator("[data-page='/common/chat_selector/selected']");
  await expect(chosen.getByRole("listitem")).toHaveText([/^李四/, /客服热线\s*$/]);
  // The first is 李四, who was chosen from the start. That leaves the one person from the hotline.
  await chosen.getByRole("button", { name: "移除" }).first().click();
  await chosen.getByRole("button", { name: "确定 (1)" }).click();
  await expect(chosen).toHaveCount(0);
  const errors = ann.log.filter((line) => line.startsWith("error"));
  expect(errors, "both pages are whole on their way out").toEqual([]);

  // From here on it is the second selector, which lists the group's members.
  await expect(entries(page).first()).toContainText("群主");
  await scrollThrough(30, 60);
  await page.getByPlaceholder("搜索群成员").fill("李四");
  await expect(entries(page)).toHaveText([/^李四/]);
  await entries(page).first().getByRole("button").click();
  await expect(page.getByRole("navigation"), "home again").toBeVisible();
});

test("who hasn't got all stays chosen, and gets what is missing at the next try", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  const { page } = ann;
  const chats = [await talk(server, ann, bob), await talk(server, ann, cat)];
  const texts = async () => (await Promise.all(chats.map((chat) => chat.texts()))).flat();
  const before = await texts();
  await begin(ann);
  await ann.lab(async ({ screens, member, actions }) => {
    await member.until((state) => state.uiMessagePage.chatListLoaded);
    const { sendToChosen } = await screens.show();
    void sendToChosen({
      title: "转发消息",
      msgs: () => ["周会改到三点", "带上电脑"].map(actions.textMsg),
      sentText: "转发成功",
      failedText: "转发失败",
    });
  });

  await tap(page, "多选");
  for (const { name } of [bob, cat]) await page.getByRole("checkbox", { name }).click();
  await tap(page, "确定 (2)");
  await page.getByPlaceholder("留言").fill("{{mention:all}} 别迟到");
  await tap(page, "取消");
  // Cancelling the dialog must send nothing, but the two chats stay chosen for the next try.
  expect(await texts()).toEqual(before);

  // Hits the first message to the first chat. Its second message still goes out and the other chat
  // gets everything, so only one chat is left to confirm.
  server.interfere("msgSend", { fail: 500, times: 1 });
  await tap(page, "确定 (2)");
  await tap(page, "发送");
  await reads(page, "转发失败");

  const sentCount = server.asked("msgSend").length;
  const { until, goOn } = heldUp();
  server.interfere("msgSend", { until, times: 1 });
  await tap(page, "确定 (1)");
  await tap(page, "发送");
  // The held call must have reached the server before the next interference is set. That one then
  // hits the call after it, the note, and not the message that is sent again.
  await expect.poll(() => server.asked("msgSend").length).toBe(sentCount + 1);
  server.interfere("msgSend", { fail: 500, times: 1 });
  goOn();
  await reads(page, "留言失败");

  // Now only the note to the first chat is missing.
  await tap(page, "确定 (1)");
  await tap(page, "发送");
  await reads(page, "转发成功");
  await expect(page.getByRole("navigation"), "home again").toBeVisible();

  // The typed text looks like a mention but is plain text, so it is expected in the form that
  // writeMsgText gives to text.
  const note = writeMsgText([{ text: "{{mention:all}} 别迟到" }]);
  const news = await Promise.all(chats.map(async (chat) => (await chat.texts()).slice(-3)));
  // The first chat has its messages the other way round, because "周会改到三点" arrived only at the
  // second try.
  expect(news).toEqual([
    ["带上电脑", "周会改到三点", note],
    ["周会改到三点", "带上电脑", note],
  ]);
  // Two chats with two messages and a note each make 6, so the repeated tries sent nothing twice.
  expect(await texts()).toHaveLength(before.length + 6);
});
