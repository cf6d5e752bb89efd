/*
 * Follows people into groups by shared cards and by the invitation of a whole group, on the
 * screens of both sides. Groups, cards and invitations are mostly made by direct calls to the
 * server as Ann, and the pages are then used for the steps under test. Notices, toasts and buttons
 * show whether each side learned of the outcome.
 */
import * as dto from "~/dto";
import { changeGroup } from "../server/testing/change_group";
import { msgWith } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { onPage, tap } from "./on_screen";
import { openApp } from "./open_app";
import { openChat } from "./open_chat";
import { people } from "./person";
import { reads } from "./toasts";

test("who asks to join by a group's card is let in by its owner", async ({ server, ann, bob }) => {
  const owner = server.as(ann.phoneNumber);
  const { chatId } = await owner.groupCreate({ groupName: "午饭" });
  // With confirmation switched on, the card leads to an application that the owner has to accept,
  // instead of straight into the group.
  await changeGroup(owner, chatId, { base: { groupJoinConfirm: true } });
  const { groupJoinSession } = await owner.groupShareLinkGet({
    chatId,
    shareType: dto.GroupShareType.CARD,
  });
  // The card needs a chat to travel in, so Ann's private chat with Bob is made, or found if it
  // exists.
  const { chat } = await owner.privateCreateOrGet({ userId: bob.userId });
  const card = msgWith({ case: "groupCard", value: { chatId, groupJoinSession } });
  await owner.msgSend({ chatId: chat.chatId, ...card });

  await openChat(bob, people.ann.name);
  await bob.page.getByRole("button", { name: "午饭" }).click();
  await expect(bob.page.getByText("是否要加入群聊“午饭”？")).toBeVisible();
  await bob.page.getByRole("button", { name: "确定" }).click();
  await bob.page.getByRole("textbox", { name: "申请进群" }).fill("我也饿了");
  await bob.page.getByRole("button", { name: "确定" }).click();
  await reads(bob.page, "申请已发送，请等待群主或管理员确认");

  // Ann's app is opened only after Bob has applied, so the application has to reach her from the
  // server.
  await openApp(ann);
  await ann.page.getByRole("button", { name: "午饭", exact: true }).click();
  await ann.page.getByRole("button", { name: "收到新的进群申请" }).click();
  await expect(ann.page.getByText("李四 通过 张三 分享的群名片，申请加入群聊")).toBeVisible();
  await expect(ann.page.getByText("备注：我也饿了")).toBeVisible();
  await ann.page.getByRole("button", { name: "同意" }).click();
  await ann.page.getByRole("button", { name: "确定" }).click();
  await expect(ann.page.getByText("已同意")).toBeVisible();
  await ann.page.goBack();
  await bob.page.getByRole("button", { name: "返回" }).last().click();
  await bob.page.getByRole("button", { name: "午饭", exact: true }).click();
  await expect(bob.page.getByText("分享的群名片加入群聊").last()).toBeVisible();
  // Bob sees the notice of his joining but must not get the button to revoke it, which Ann uses
  // next.
  await expect(bob.page.getByRole("button", { name: "撤销邀请" })).toBeHidden();

  await ann.page.getByRole("button", { name: "撤销邀请" }).last().click();
  // Exact, because "撤销" is also part of "撤销邀请", the button that asked for this confirmation.
  await ann.page.getByRole("button", { name: "撤销", exact: true }).click();
  await reads(ann.page, "撤销成功");
});

test("who invited a whole group reads of it, also after leaving that group", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = ann;
  const owner = server.as(ann.phoneNumber);
  const { chatId } = await owner.groupCreate({ groupName: "午饭", userIdList: [bob.userId] });
  // Invites the members of the first group by its chat id, not one by one.
  await owner.groupCreate({ groupName: "晚饭", chatIdList: [chatId] });
  // Ann leaves before her app opens, so the notice can't name the group and reads "未知群聊". She must
  // still be able to revoke the invitation.
  await owner.groupLeave({ chatId });

  await openChat(ann, "晚饭");
  const notice = onPage(page, "/chat").getByText("张三 邀请 群聊 (未知群聊) 加入群聊");
  await expect(notice).toBeVisible();
  await page.getByRole("button", { name: "撤销邀请" }).click();
  await page.getByRole("button", { name: "撤销", exact: true }).click();
  await reads(page, "撤销成功");
});

test("a card shows that it lets me in, or says that its group is over", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = bob;
  const owner = server.as(ann.phoneNumber);
  const { chat } = await owner.privateCreateOrGet({ userId: bob.userId });
  const shareType = dto.GroupShareType.CARD;
  // Makes a new group for each card and returns its id, which is needed later to disband one of
  // them.
  const cardSend = async (groupName: string) => {
    const { chatId } = await owner.groupCreate({ groupName });
    const { groupJoinSession } = await owner.groupShareLinkGet({ chatId, shareType });
    const card = msgWith({ case: "groupCard", value: { chatId, groupJoinSession } });
    await owner.msgSend({ chatId: chat.chatId, ...card });
    return chatId;
  };
  const breakfast = await cardSend("早饭");
  await cardSend("午饭");
  await openChat(bob, people.ann.name);
  // Limited to the chat page, since a button with the group's name can also stand on another page.
  const card = (groupName: string) =>
    onPage(page, "/chat").getByRole("button", { name: groupName });
  // The card has to be on screen while its group still exists; disbanding comes after, so the
  // click meets a card that is out of date.
  await expect(card("早饭")).toBeVisible();
  await owner.groupDisband({ chatId: breakfast });
  await card("早饭").click();
  await reads(page, "群聊已解散");

  // The answer is held for a second so that the loading toast stays up long enough to be read.
  server.interfere("groupJoin", { answerDelayMs: 1000, times: 1 });
  await card("午饭").click();
  await tap(page, "确定");
  await reads(page, "加载中");
  await expect(page.getByRole("heading", { name: "午饭" })).toBeVisible();
});
