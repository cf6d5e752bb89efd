/*
 * Covers a group's life from three sides: what a member may do in its settings, how it is made,
 * and how its owner leaves it. `server.as` sets up groups and rights directly, while the pages do
 * what is being tested. Several steps make a request fail or lose its answer, then repeat the tap
 * and check that nothing typed is lost and nothing is made twice. Changes by one person have to
 * reach the other's open page.
 */
import type { Page } from "@playwright/test";
import * as dto from "~/dto";
import { changeGroup } from "../server/testing/change_group";
import { expect, test } from "./fixtures";
import { onPage, tap } from "./on_screen";
import { openChat } from "./open_chat";
import { reads } from "./toasts";

test("members have a group their own way, and those who may do so bring others", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  const owner = server.as(bob.phoneNumber);
  // These three with Ann and Bob are five members, the number that the member list shows below.
  const others = ["13800138004", "13800138005", "13800138006"].map((it) => server.as(it).userId);
  const group = { groupName: "午饭", userIdList: [ann.userId, ...others] };
  const { chatId } = await owner.groupCreate(group);
  // Both rights change together, and joining needs confirmation each time, which the request to
  // bring Cat depends on.
  const rightsSet = (allowed: dto.GroupAllowType) =>
    changeGroup(owner, chatId, {
      base: { groupJoinConfirm: true },
      info: { groupAllowUpdateBaseInfo: allowed, groupAllowAddMemberAndShare: allowed },
    });
  await rightsSet(dto.GroupAllowType.GROUP_ALLOW_ADMIN);

  const { page } = ann;
  await openChat(ann, "午饭");
  await tap(page, "聊天设置");
  const settings = onPage(page, "/chat/groupSetting");
  const share = settings.getByRole("button", { name: "分享群名片" });
  // Some entries are hidden from those who may not use them. Others stay, like the two tapped
  // next, and answer with a message.
  for (const name of ["移除群成员", "分享群名片"]) {
    await expect(settings.getByRole("button", { name })).toBeHidden();
  }
  await tap(page, "添加群成员");
  await reads(page, "仅群主和群管理员可以添加群成员");
  await tap(page, "群名称 午饭");
  await reads(page, "无权限");

  const mute = settings.getByRole("switch", { name: "消息免打扰" });
  await mute.click();
  await expect(mute).toBeChecked();
  const [asked] = server.asked("chatUserUpdate");
  // The request for muting carries her other settings of this group too. It has to repeat the
  // value that was there, or muting would change it.
  expect(asked?.chatUserInfo.groupUserInfo.groupShowAlias, "the others stay").toBe(true);
  await tap(page, "我的群备注 仅自己可见 暂无备注");
  await page.getByRole("textbox", { name: "我的群备注" }).fill("吃饭");
  await tap(page, "保存");
  // The button's name now ends in the new alias. Opened again, the field has to start from it and
  // not be empty.
  await tap(page, "我的群备注 仅自己可见 吃饭");
  await expect(page.getByRole("textbox", { name: "我的群备注" }), "what it is now").toHaveValue(
    "吃饭",
  );
  await page.goBack();

  await rightsSet(dto.GroupAllowType.GROUP_ALLOW_ALL);
  // The page has been open since before the right was given, so the button has to come by itself.
  await share.click();
  await onPage(page, "/common/chat_selector").getByRole("button", { name: cat.name }).click();
  await tap(page, "发送");
  await reads(page, "群名片发送成功");

  await tap(page, "添加群成员");
  await page.getByPlaceholder("搜索用户、聊天、部门").fill(cat.name);
  await page.getByRole("checkbox", { name: cat.name }).first().click();
  await tap(page, "确定 (1)");
  await page.getByRole("textbox", { name: "进群需要管理员确认" }).fill("新同事");
  // The first try fails and the second goes through. The note must survive in between, as it isn't
  // typed again.
  server.interfere("groupMemberListUpdate", { fail: 500, times: 1 });
  await tap(page, "确定");
  await expect(
    page.getByRole("textbox", { name: "进群需要管理员确认" }),
    "nothing is lost",
  ).toHaveValue("新同事");
  await tap(page, "确定");
  await reads(page, "申请已发送，请等待群主或管理员确认");
  await expect(onPage(page, "/common/chat_selector")).toHaveCount(0);
  // The last request is looked at, since the failed one was asked too.
  expect(server.asked("groupMemberListUpdate").at(-1)).toMatchObject({
    userIdList: [cat.userId],
    groupJoinNote: "新同事",
  });

  // Still 5: Cat's entry waits for a confirmation, so she isn't a member yet.
  await tap(page, "查看全部群成员 5");
  const members = onPage(page, "/chat/groupSetting/member").getByRole("listitem");
  await expect(members).toHaveCount(5);
  await openChat(bob, "午饭");
  await tap(bob.page, "查看全部群成员");
  await tap(bob.page, "移除");
  await bob.page.getByRole("listitem").getByRole("checkbox").last().click();
  await tap(bob.page, "确定 (1)");
  await reads(bob.page, "移除群成员成功");
  // Bob removes one of five on his phone, and Ann's open list drops to 4.
  await expect(members, "without a reload").toHaveCount(4);
  await page.goBack();
  await expect(settings.getByText("4", { exact: true })).toBeVisible();
});

test("a group is made in three taps, and only once", async ({ server, ann, bob, cat }) => {
  const { page } = ann;
  await openChat(ann, bob.name);
  await tap(page, "聊天设置");
  await tap(page, "发起群聊");
  // Bob is chosen already, because the start was the private chat with him.
  await expect(page.getByRole("button", { name: "确定 (1)" })).toBeVisible();
  server.interfere("fileUploadConfirm", { fail: 50000000, times: 1 });
  await tap(page, "确定 (1)");
  await reads(page, "创建群聊失败"); // no group without its picture
  // The answer is 300 ms late, so the second click of the double click falls while the first
  // request is still out.
  server.interfere("groupCreate", { answerDelayMs: 300, times: 1 });
  await page.getByRole("button", { name: "确定 (1)" }).dblclick();
  await expect(page.getByRole("heading", { name: "张三、李四" })).toBeVisible();
  const asked = server.asked("groupCreate");
  // A single request proves two things: the double click sent one, and the try without a picture
  // never got as far as asking for a group.
  expect(asked.map(({ userIdList }) => userIdList)).toEqual([[bob.userId]]);
  expect(asked.at(-1)?.groupAvatar.image.uri).toBeTruthy();

  await page.goBack();
  await tap(page, "新建");
  await page.getByRole("menuitem", { name: "发起群聊" }).click();
  await page.getByPlaceholder("搜索用户、聊天、部门").fill(cat.name);
  await page.getByRole("checkbox", { name: cat.name }).first().click();
  // The server makes the group, but the phone hears nothing of it, neither as an answer nor
  // through the messages it pulls. To Ann it looks like a failure.
  server.interfere("groupCreate", { drop: true });
  server.interfere("msgPullByUser", { lose: true });
  await tap(page, "确定 (1)");
  await reads(page, "创建群聊失败");
  server.interfere("groupCreate", {});
  server.interfere("msgPullByUser", {});
  // The same choice is sent again after a success that she couldn't see. The group of the first
  // try must be opened, not a second one made.
  await tap(page, "确定 (1)");
  await expect(page.getByRole("heading", { name: "张三、王五" })).toBeVisible();
  const withCat = { isOwner: true, includeMemberIdList: [cat.userId], limit: 30n };
  // The server itself is asked for her groups with Cat. The limit leaves room for a duplicate to
  // show up.
  const made = await server.as(ann.phoneNumber).groupSearch(withCat);
  expect(made.resultList, "it had come the first time").toHaveLength(1);
  await page.goBack();
  await expect(page.getByRole("listitem").nth(1), "at the top").toContainText("王五");
});

test("an owner hands the group over, and who is left alone there ends it", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = bob;
  const owner = server.as(bob.phoneNumber);
  await owner.groupCreate({ groupName: "午饭", userIdList: [ann.userId] });
  const leave = async (on: Page) => {
    await tap(on, "聊天设置");
    await tap(on, "删除并退出");
  };
  const isHomeWithout = async (on: Page) => {
    // A locator that is clicked must match one element, so this also expects the dialog to have a
    // single button.
    await on.getByRole("dialog").getByRole("button").click();
    await expect(on.getByRole("navigation")).toBeVisible();
    await expect(on.getByRole("listitem").filter({ hasText: "午饭" })).toHaveCount(0);
  };
  await openChat(ann, "午饭");
  await openChat(bob, "午饭");

  await leave(page);
  await tap(page, "转让群主");
  await page.getByRole("listitem").getByRole("button").last().click();
  await expect(page.getByRole("dialog")).toContainText(`转让给 ${ann.name}`);
  // Cancelling leads back to the list of members with nothing handed over, so the same choice can
  // be made again.
  await tap(page, "取消");
  await page.getByRole("listitem").getByRole("button").last().click();
  await tap(page, "确定");
  await expect(page.getByRole("dialog")).toContainText('你已经退出群聊"午饭"');
  await isHomeWithout(page);

  // Bob has gone and Ann is alone in the group as its owner, so leaving means dissolving it.
  await leave(ann.page);
  await tap(ann.page, "退出并解散");
  await expect(ann.page.getByRole("dialog")).toContainText('群聊"午饭"已解散');
  await isHomeWithout(ann.page);
});
