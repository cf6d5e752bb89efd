/*
 * Ann owns a group and Bob is a plain member, and both have its management pages open side by
 * side. Bob is refused first, then appointed, banned, freed and made the owner, and his page must
 * follow without a reload. The order matters: each step builds on the rights that the one before
 * has given or taken, and the group is dissolved at the end. The number of steps back depends on
 * which pages were opened before.
 */
import { expect, test } from "./fixtures";
import { button, onPage, tap } from "./on_screen";
import { openChat } from "./open_chat";
import { reads } from "./toasts";

test("a group is run by its owner, and by those whom the owner appoints", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = ann;
  const cat = server.as("13800138003");
  const group = { groupName: "午饭", userIdList: [bob.userId, cat.userId] };
  await server.as(ann.phoneNumber).groupCreate(group);
  const choose = async (name: string) => {
    // One person is ticked, so the button must say 1. The `last` picks one match if the name is
    // there more than once.
    await page.getByRole("checkbox", { name }).last().tap();
    await button(page, "确定 (1)").tap();
  };

  await openChat(bob, "午饭");
  await openChat(ann, "午饭");
  for (const each of [page, bob.page]) {
    await button(each, "聊天设置").tap();
    await button(each, "群管理").tap();
  }
  await button(bob.page, "转让群主").tap();
  await reads(bob.page, "只有群主才能转让");
  await button(bob.page, "进群管理").tap();
  // The button's name contains the present setting, so finding it also checks the value. The later
  // taps on the history setting work the same way.
  await button(bob.page, "新成员进群的系统消息 所有成员可见").tap();
  await reads(bob.page, "无权限");

  await button(page, "管理员").tap();
  await button(page, "添加管理员").tap();
  await choose(bob.name);
  await reads(page, "添加管理员成功");
  const managers = onPage(page, "/chat/groupSetting/manager").getByRole("listitem");
  // The owner counts as well: Ann and Bob make two.
  await expect(managers, "without a reload").toHaveCount(2);
  await page.goBack();

  // Bob is still on the page where he was refused. The same switch has to work there now.
  const isPublic = bob.page.getByRole("switch", { name: "设为公开群" });
  await isPublic.tap();
  await expect(isPublic, "he may do so now").toBeChecked();
  await button(page, "进群管理").tap();
  await button(page, "新成员可以查看历史消息 全部历史消息").tap();
  await tap(page, "7 天内");
  await button(page, "新成员可以查看历史消息 7 天内").tap();
  await tap(page, "自定义时间");
  await page.getByPlaceholder("日期").fill("2026-03-01");
  await page.getByPlaceholder("时间").fill("08:05");
  await button(page, "确定").tap();
  // The minute that was chosen, 08:05, is shown with seconds, as 08:05:00.
  await expect(button(page, "新成员可以查看历史消息 2026年3月1日 08:05:00 以后")).toBeVisible();
  await page.goBack();

  await button(page, "成员操作权限管理").tap();
  await button(page, "谁可以添加群公告 所有成员").tap();
  await tap(page, "仅群主和管理员");
  await expect(button(page, "谁可以添加群公告 仅群主和管理员")).toBeVisible();
  await button(page, "禁言设置").tap();
  await button(page, "添加禁言成员").tap();
  await choose(bob.name);
  await tap(page, "1 小时");
  await reads(page, "禁言成功");
  const banned = onPage(page, "/chat/groupSetting/managementPermission/groupMemberBan").getByRole(
    "listitem",
  );
  await expect(banned).toContainText("禁言至");
  // Three steps back lead from the joining rules over the management and the settings to the chat,
  // where the ban shows.
  await bob.page.goBack();
  await bob.page.goBack();
  await bob.page.goBack();
  const composer = bob.page.getByRole("textbox", { name: "输入消息" });
  await expect(bob.page.getByText("您已被禁言")).toBeVisible();
  await expect(composer).toBeHidden();
  // Ann lifts the ban on her page, and Bob's text field comes back without him doing anything.
  await button(page, "解除").tap();
  await expect(composer).toBeVisible();
  await expect(banned).toHaveCount(0);
  // Two steps back, from the bans over the permissions to the management page.
  await page.goBack();
  await page.goBack();

  await button(page, "转让群主").tap();
  await page.getByRole("button", { name: bob.name }).last().tap();
  await button(page, "确定").tap();
  await reads(page, "转让群主成功");
  // Ann has just handed the group over, so the same page now refuses her.
  await button(page, "解散本群").tap();
  await reads(page, "无权限");

  await button(bob.page, "聊天设置").tap();
  await button(bob.page, "群管理").tap();
  await button(bob.page, "解散本群").tap();
  await tap(bob.page, "解散");
  await expect(bob.page.getByText('群聊"午饭"已解散').last()).toBeVisible();
  // Ann hasn't moved, but she is told as well.
  await expect(page.getByText('群聊"午饭"已解散').last()).toBeVisible();
});
