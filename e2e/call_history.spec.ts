/*
 * Takes two people's phones through calls and reads what these leave in the chat and in the call
 * history. The first test works on both screens with a call that can't start, one that is refused,
 * one that nobody answers and one started from the history. The second prepares its rooms directly
 * at the server, then looks at them on one phone. The order of the calls matters throughout,
 * because messages and rows are often picked by their position.
 */
import type { Page } from "@playwright/test";
import * as dto from "~/dto";
import type { LocalServer } from "../server";
import { changeGroup } from "../server/testing/change_group";
import { textMsg } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { button, onPage, pageAtRest, tap } from "./on_screen";
import { openChat } from "./open_chat";
import type { Phone } from "./phone";
import { scrollTo } from "./scroll_to";
import { reads } from "./toasts";

/**
 * A call that nobody answers ends after this time. It has to outlast `refuse` and the check that
 * the phone still rings, yet be short enough for the test to sit out.
 */
const callPatienceMs = 12_000;
test.use({ serverSettings: { callPatienceMs } });

const { RTC_ROOM_TYPE_CAMERA: VIDEO, RTC_ROOM_TYPE_MICROPHONE: VOICE } = dto.RtcRoomType;

/** Another phone of someone refuses the call as soon as it rings. */
async function refuse(server: LocalServer, { phoneNumber }: Phone): Promise<void> {
  const me = server.as(phoneNumber);
  // An inbox that is still empty gives no `msg`, so `body` is undefined and the block throws.
  // `toPass` then runs it again until the newest message is an invitation and the refusal has gone
  // through.
  await expect(async () => {
    const direction = dto.PullDirection.LATEST;
    const inbox = { direction, inboxTag: dto.UserInboxTag.RTC, limit: 1n };
    const [msg] = (await me.msgPullByUser(inbox)).msgList;
    const body = msg?.msgContent.body;
    if (body?.case !== "rtcRoomInvitation") throw new Error("it doesn't ring");
    const { rtcRoomId } = body.value;
    await me.rtcRoomJoin({ rtcRoomId, invitationMsgId: msg?.msgId, isAccepted: false });
  }).toPass();
}

const lastMsg = (page: Page) => onPage(page, "/chat").getByRole("listitem").last();

test("a call leaves its traces on both phones, each told from its owner's side", async ({
  server,
  ann,
  bob,
}) => {
  await Promise.all([openChat(ann, bob.name), openChat(bob, ann.name)]);
  const roomsAsked = () => server.asked("rtcRoomCreate").map(({ rtcRoomType }) => rtcRoomType);
  const call = async (how: string) => {
    await tap(ann.page, "视频通话");
    await tap(ann.page, how);
  };
  await tap(ann.page, "更多");

  await server.suspend();
  await call("视频电话");
  await reads(ann.page, "发起视频通话失败！");
  await server.resume();
  // Before, the call would have rung in vain by the time that a phone is back.
  for (const { phoneNumber } of [ann, bob]) {
    await expect.poll(() => server.isConnected(phoneNumber)).toBe(true);
  }

  await call("视频电话");
  // Ann's own chat lies beneath the call, and isn't drawn meanwhile.
  await expect(lastMsg(bob.page)).toContainText(`${ann.name}和${bob.name}的通话`);
  await refuse(server, bob);
  await expect(lastMsg(ann.page)).toContainText("对方已拒绝");
  await expect(lastMsg(bob.page)).toContainText("已拒绝");
  // "对方已拒绝" contains "已拒绝", so the check before this one would also pass with the caller's
  // wording.
  await expect(lastMsg(bob.page)).not.toContainText("对方");

  // The second one isn't answered. Bob looks at his calls meanwhile.
  await tap(bob.page, "返回");
  await tap(bob.page, "视频会议");
  const rows = onPage(bob.page, "/home").getByRole("button", { name: `${ann.name}和` });
  await expect(rows).toHaveCount(1);
  await call("语音电话");
  await expect(rows, "it still rings").toHaveCount(1);
  await expect(rows).toHaveCount(2);
  await expect(lastMsg(ann.page)).toContainText("对方超时未接通");
  // Ann called three times, but the attempt during `suspend` isn't among the requests. That leaves
  // the refused video call and the unanswered voice call.
  expect(roomsAsked()).toEqual([VIDEO, VOICE]);

  const details = pageAtRest(bob.page, "/home/rtc/history_detail");
  // The newest call comes first, so the refused one is the last row and the unanswered one the
  // first.
  await rows.last().click();
  await expect(details).toContainText("您已拒绝");
  await tap(bob.page, "返回");
  await rows.first().click();
  await expect(details).toContainText("您未接通");
  await tap(bob.page, "语音");
  await tap(bob.page, "语音电话");
  await expect(lastMsg(ann.page)).toContainText(`${bob.name}和${ann.name}的通话`);
});

test("whoever may not call someone is told so, and the history shows all there is", async ({
  server,
  ann,
  bob,
}) => {
  const [me, owner] = [server.as(ann.phoneNumber), server.as(bob.phoneNumber)];
  const { chatId } = await owner.groupCreate({ groupName: "Lunch", userIdList: [ann.userId] });
  await owner.msgSend({ chatId, ...textMsg("Noodles?") });
  // Ann is a plain member of Bob's group, so once private chats are left to admins she may not
  // call him from there.
  const groupAllowPrivateChat = dto.GroupAllowType.GROUP_ALLOW_ADMIN;
  await changeGroup(owner, chatId, { info: { groupAllowPrivateChat } });
  for (let number = 1; number <= 70; number++) {
    await me.rtcRoomCreate({ rtcRoomName: `第${number}次` });
  }
  // Ann gets invited to a call that belongs to a chat between two others. It appears in her
  // history, but its details offer her no way into that chat.
  const { chat } = await owner.privateCreateOrGet({ userId: server.as("13800138003").userId });
  const talk = { rtcRoomType: VIDEO, rtcRoomName: "两人的通话", chatId: chat.chatId };
  const { rtcRoomId } = await owner.rtcRoomCreate(talk);
  await owner.rtcRoomMemberInvite({ rtcRoomId, userIdList: [ann.userId] });
  await owner.rtcRoomLeave({ rtcRoomId, end: true });

  await openChat(ann, "Lunch");
  const { page } = ann;
  await onPage(page, "/chat").getByRole("button", { name: bob.name, exact: true }).first().click();
  await tap(page, "视频");
  await reads(page, "无权限");
  await expect(button(page, "视频电话")).toHaveCount(0);
  await tap(page, "返回");
  await tap(page, "返回");

  const home = onPage(page, "/home");
  const oldest = home.getByRole("button", { name: "周海涛和" });
  // Has to be set before the history opens: the first request fails and brings up 重试, and the next
  // one goes through because `times` is 1.
  server.interfere("msgPullByUser", { fail: 500, times: 1 });
  await tap(page, "视频会议");
  await tap(page, "重试");
  await home.getByRole("button", { name: talk.rtcRoomName }).click();
  const details = pageAtRest(page, "/home/rtc/history_detail");
  await expect(details).toContainText("发起者");
  await expect(button(page, "发消息")).toHaveCount(0);
  await tap(page, "返回");
  await expect(home.getByRole("button", { name: "第70次" })).toBeVisible();
  await scrollTo(oldest, "down");

  await oldest.click();
  await expect(details).toContainText("持续时长01:05");
  await tap(page, "发消息");
  await expect(pageAtRest(page, "/chat")).toContainText("通话已结束 01:05");
  await tap(page, "返回");
  // Without this wait the next 返回 could still hit the chat that is closing.
  await expect(onPage(page, "/chat")).toHaveCount(0);
  await tap(page, "返回");

  server.world.member(ann.userId).disallowRtc = true;
  await tap(page, "我"); // there the phone asks for what I may
  await tap(page, "视频会议");
  await expect(home).toContainText("您没有使用视频会议的权限");
});
