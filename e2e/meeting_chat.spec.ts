/*
 * Has Ann and Bob write in the chat of a meeting and checks that both see the same, also after a
 * lost connection or a failed request. The second test withholds the chat's beginning, and the
 * third reads the chat after the meeting has ended. Some steps go through the screen, while others
 * put messages or changed settings into the room on the server. Entries are counted as list items
 * of the chat page, including those that haven't been sent yet.
 */
import * as dto from "~/dto";
import { tellRoom } from "../server/world/room_change";
import { expect, test } from "./fixtures";
import { open } from "./member";
import { button, onPage, tap } from "./on_screen";
import type { Phone } from "./phone";
import { scrollTo } from "./scroll_to";

const chatOf = ({ page }: Phone) => onPage(page, "/meeting/sidebar/chat");
const textsOf = (phone: Phone) => chatOf(phone).getByRole("listitem");
const write = ({ page }: Phone, text: string) => page.getByRole("textbox").fill(text);
const send = ({ page }: Phone) => tap(page, "发送");

test("all read the same chat, also who writes at the same time or without a network", async ({
  server,
  ann,
  bob,
}) => {
  await Promise.all([open(ann), open(bob)]);
  const rtcRoomId = await ann.lab(({ calls }) => calls.meetingStart());
  await bob.lab(({ calls }, id) => calls.meetingJoin(id), rtcRoomId);

  // Whoever looks at the others can answer with an emoji.
  await tap(ann.page, "表情");
  await ann.page.getByRole("dialog").getByRole("button").first().click();
  // The emoji counts as a message that Bob hasn't read. It is also the first entry in all the
  // counts below.
  await expect(button(bob.page, "聊天 1")).toBeVisible();
  await Promise.all([tap(ann.page, "说点什么"), tap(bob.page, "聊天 1")]);
  await expect(textsOf(bob)).toHaveCount(1);

  await Promise.all([write(ann, "张三在说"), write(bob, "李四在说")]);
  await Promise.all([send(ann), send(bob)]);
  await expect(textsOf(ann)).toHaveCount(3);
  await expect(textsOf(bob)).toHaveCount(3);
  // Which of the two texts comes first is open, but it has to be the same on both phones.
  expect(await textsOf(ann).allInnerTexts()).toEqual(await textsOf(bob).allInnerTexts());

  await bob.context.setOffline(true);
  // Going offline needn't end a socket that is already open, so the server cuts it as well.
  server.cutSockets(bob.phoneNumber);
  await write(bob, "听得到吗？");
  await send(bob);
  await write(ann, "他不见了");
  await send(ann);
  await expect(button(bob.page, "重新发送")).toBeVisible();
  // The emoji, the two texts and his own unsent one. What Ann wrote meanwhile hasn't reached him.
  await expect(textsOf(bob)).toHaveCount(4);
  await bob.context.setOffline(false);
  // The message he missed is put before his own, which is still unsent and stays at the end.
  await expect(textsOf(bob)).toHaveText([/.*/, /在说/, /在说/, /他不见了/, /听得到吗？/]);
  await tap(bob.page, "重新发送");
  await expect(textsOf(ann).last()).toContainText("听得到吗？");
  await expect(button(bob.page, "重新发送")).toBeHidden();
  // Sending again turns the unsent entry into the sent one: there are still five, not six.
  await expect(textsOf(bob)).toHaveCount(5);

  // What isn't sent is there again.
  await write(bob, "我先写到这里");
  // Leaves the chat for another page of the meeting and comes back. The draft has to survive this,
  // and the chat page mustn't be there twice.
  for (const page of ["管理成员", "聊天"]) {
    await tap(bob.page, "返回通话");
    await tap(bob.page, page);
  }
  await expect(bob.page.getByRole("textbox")).toHaveText("我先写到这里");
  await expect(chatOf(bob)).toHaveCount(1);
  await tap(bob.page, "返回");
  await tap(bob.page, "返回通话");
  await tap(bob.page, "聊天");
  await expect(bob.page.getByRole("textbox")).toHaveText("我先写到这里");

  const room = server.world.rooms.get(rtcRoomId);
  if (!room) throw new Error("there is no room");
  // The changed settings are told to the room directly, as if the host had forbidden the chat. Bob
  // isn't the host, so he loses the field and the emoji button.
  const rtcRoomInfo = dto.change(room.info, { allowChat: false });
  tellRoom(server.world, room, {
    case: "rtcRoomUpdateNotify",
    value: { rtcRoomId, rtcRoomBase: room.base, rtcRoomInfo },
  });
  await expect(chatOf(bob)).toContainText("仅主持人可以聊天");
  await tap(bob.page, "返回通话");
  await expect(button(bob.page, "说点什么")).toBeVisible();
  await expect(button(bob.page, "表情")).toBeHidden();

  await tap(ann.page, "返回通话");
  await tap(ann.page, "挂断");
  await tap(ann.page, "结束会议");
  // When the meeting ends, its chat page goes too and doesn't stay behind the call.
  await expect(chatOf(ann)).toHaveCount(0);
});

test("whoever can't have the chat's beginning can't write either, until another try", async ({
  server,
  ann,
}) => {
  await open(ann);
  const times = 3; // on coming in, on opening the chat, on sending
  server.interfere("rtcRoomMsgPull", { fail: 500, times });
  await ann.lab(({ calls }) => calls.meetingStart());
  await tap(ann.page, "聊天");
  await expect(button(ann.page, "重试")).toBeVisible();
  await write(ann, "有人吗？");
  await send(ann);
  // The three failures are used up by now, so this attempt gets the chat's beginning and can send.
  await tap(ann.page, "重新发送");
  // Exactly one request: the first attempt to send had stopped before it reached the server.
  await expect.poll(() => server.asked("rtcRoomMsgSend").length).toBe(1);
  await expect(button(ann.page, "重新发送")).toBeHidden();
  await expect(chatOf(ann)).not.toContainText("重试");
});

test("the chat of a past meeting is on its page, and goes back to its beginning", async ({
  server,
  ann,
}) => {
  await open(ann);
  const rtcRoomId = await ann.lab(({ calls }) => calls.meetingStart("复盘会"));
  const room = server.world.rooms.get(rtcRoomId);
  // Ann is alone in the room, so the first member is she.
  const [sender] = room?.members.values() ?? [];
  if (!room) throw new Error("there is no room");
  // The messages are put straight into the room, in order, and carry their number, so that the
  // checks below can tell where the list starts and ends.
  for (let number = 1; number <= 120; number++) {
    const value = { content: `第${number}句` };
    tellRoom(server.world, room, { case: "text", value }, { sender });
  }
  await ann.lab(({ calls }) => calls.hangUp());

  const { page } = ann;
  await tap(page, "视频会议");
  await onPage(page, "/home").getByRole("button", { name: "复盘会" }).click();
  const panel = page.getByRole("button", { name: "查看全部" });
  // The panel shows the last two messages, 119 and 120, and no earlier one.
  await expect(panel).toContainText("第119句");
  await expect(panel).toContainText("第120句");
  await expect(panel).not.toContainText("第118句");

  // Set only after the panel has its messages, so that the failure meets the page with the whole
  // chat.
  server.interfere("rtcRoomMsgPull", { fail: 500, times: 1 });
  await panel.click();
  await tap(page, "重试");
  const chat = onPage(page, "/home/rtc/history_detail/chat_detail");
  await expect(chat.getByText("第120句")).toBeVisible();
  // Scrolls up until the very first message is there, which needs the earlier parts of the chat as
  // well.
  await scrollTo(chat.getByText("第1句", { exact: true }), "up");
});
