/*
 * Goes through the ways into a meeting: from a group, by its card, by number and password, by a
 * link and by sharing it. The tests hold back or fail requests at chosen moments and then check
 * the screen, the server's log of requests and the rooms the phones are in. `watchCamera` wraps
 * the browser's camera so that the tests can tell whether a film is still running. Sound and
 * picture are checked through `speak` and `perceived`, which ask the calls in the page.
 */
import * as dto from "~/dto";
import { changeRoom } from "../server/testing/change_room";
import { meetingLinkPath } from "../server/world/room";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { begin, open } from "./member";
import { button, onPage, tap } from "./on_screen";
import type { Phone } from "./phone";
import { reads } from "./toasts";

const openChat = ({ page }: Phone, name: string) => tap(page, name);
/**
 * Waits for the connection first, since `speak` is meant for a call that already stands.
 */
const speak = (phone: Phone) => phone.lab(({ calls }) => calls.connected().then(calls.speak));
const perceived = (phone: Phone) => phone.lab(({ calls }) => calls.perceived());
const numberField = ({ page }: Phone) => page.getByPlaceholder("请输入会议号");
const back = ({ page }: Phone) => page.evaluate(() => history.back());
const joinByNumber = async ({ page }: Phone) => {
  await tap(page, "新建");
  await page.getByRole("menuitem", { name: "加入视频会议" }).click();
};

/** Knows from now on how often the camera was opened, and how many films still go on. */
async function watchCamera({ page }: Phone) {
  await page.evaluate(() => {
    const { mediaDevices } = navigator;
    // Bound to its object, because the browser's method fails when it is called without it. The
    // original has to be taken before it is replaced below.
    const ask = mediaDevices.getUserMedia.bind(mediaDevices);
    Object.assign(globalThis, { films: [], cameraDelayMs: 0 });
    mediaDevices.getUserMedia = async (constraints) => {
      const stream = await ask(constraints);
      // The delay comes after the camera has opened. The app gets the stream late, and the film is
      // counted only then, which the test of leaving early relies on.
      await new Promise((resolve) => setTimeout(resolve, cameraDelayMs));
      // A stream with sound alone has no video tracks and so adds nothing.
      films.push(...stream.getVideoTracks());
      return stream;
    };
  });
  return {
    opened: () => page.evaluate(() => films.length),
    // A track is "live" until it is stopped. `opened` keeps counting stopped ones, so the two
    // numbers together show that a film was started and ended.
    filming: () =>
      page.evaluate(() => films.filter(({ readyState }) => readyState === "live").length),
  };
}

test("a meeting that begins in a group is joined by its card, and by its number and password", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  const her = server.as(ann.phoneNumber);
  // Cat isn't in the group, so she sees no card and has to come in by number.
  await her.groupCreate({ groupName: "周会", userIdList: [bob.userId] });
  await Promise.all([open(ann), open(bob), open(cat)]);

  await openChat(ann, "周会");
  await tap(ann.page, "更多");
  await tap(ann.page, "视频会议");
  await ann.page.getByPlaceholder("会议标题：周会的视频会议").fill(" 发布计划 ");
  // A double click mustn't create two rooms. The comparison below demands exactly one request, and
  // a title without the spaces around it.
  await button(ann.page, "开始会议").dblclick();
  await speak(ann);
  expect(server.asked("rtcRoomCreate")).toMatchObject([{ rtcRoomName: "发布计划" }]);

  await openChat(bob, "周会");
  await tap(bob.page, "加入");
  await expect(bob.page.getByRole("heading", { name: "发布计划" })).toBeVisible();
  await tap(bob.page, "加入会议");
  await speak(bob);

  const [room] = [...server.world.rooms.values()].slice(-1);
  const { id = "", base } = room ?? {};
  const rtcRoomNumberId = base?.rtcRoomNumberId ?? "";
  // The password is set after Bob has joined. His request therefore carries none, which explains
  // the empty first entry in the hashes below.
  await changeRoom(server, her, id, { info: { rtcRoomPassword: "2468" } });
  await joinByNumber(cat);
  await expect(numberField(cat)).toBeFocused();
  // Other characters are dropped and the digits are grouped by three: "12a3 45" becomes "123 45".
  // The server is asked for "12345", without the space.
  await numberField(cat).pressSequentially("12a3 45");
  await expect(numberField(cat)).toHaveValue("123 45");
  await tap(cat.page, "加入会议");
  await reads(cat.page, "获取会议信息失败");
  await numberField(cat).fill(rtcRoomNumberId);
  await tap(cat.page, "加入会议");
  const numbers = () =>
    server.asked("rtcRoomGetByNumberId").map((asked) => asked.rtcRoomNumberIdList);
  await expect.poll(numbers).toEqual([["12345"], [rtcRoomNumberId]]);

  // The empty password is refused without asking the server, the wrong one by the server's answer.
  // Only the second adds a request to join.
  for (const [password, answer] of [
    ["", "请输入会议密码"],
    ["1357", "会议密码错误"],
  ] as const) {
    await cat.page.getByPlaceholder("请输入密码").fill(password);
    await tap(cat.page, "加入");
    await reads(cat.page, answer);
  }
  const enterPassword = async () => {
    await cat.page.getByPlaceholder("请输入密码").fill("2468");
    await tap(cat.page, "加入");
  };
  // Whoever gives up while the server takes its time stays outside.
  const { until, goOn } = heldUp();
  server.interfere("rtcRoomJoin", { until, times: 1 });
  const joins = () => server.asked("rtcRoomJoin").length;
  const joinsBefore = joins();
  await enterPassword();
  // She may go back only after the request has reached the server. Otherwise she would leave
  // before there is anything to undo.
  await expect.poll(joins).toBe(joinsBefore + 1);
  await back(cat); // "取消" is soon covered by the sign of loading
  goOn();
  // The join that was held up succeeds after she has given up, and the app answers it by leaving
  // the room again.
  await expect.poll(() => server.asked("rtcRoomLeave").length).toBe(1);
  await tap(cat.page, "加入会议");
  await enterPassword();
  await speak(cat);
  const hashes = server.asked("rtcRoomJoin").map(({ rtcRoomPasswordHash }) => rtcRoomPasswordHash);
  // Four requests: Bob's without a password, then three of Cat's, with the wrong password, the one
  // given up and the last. Each of hers carries a hash of 40 hexadecimal digits instead of the
  // password itself.
  expect(hashes).toEqual(["", ...Array(3).fill(expect.stringMatching(/^[0-9a-f]{40}$/))]);

  for (const phone of [ann, bob, cat]) {
    // With three in the room, each sees and hears the two others.
    await expect.poll(() => perceived(phone), phone.name).toEqual({ seen: 2, heard: 2 });
  }
});

test("whoever can't start or join a meeting reads why, and whoever leaves the sheet is in none", async ({
  server,
  ann,
  bob,
}) => {
  const his = server.as(bob.phoneNumber);
  const { chatId } = await his.groupCreate({ groupName: "周会", userIdList: [ann.userId] });
  await open(ann);
  const { opened, filming } = await watchCamera(ann);
  const isInRoom = () =>
    ann.lab(({ store }) => store.currentState().uiMeetingPage.rtcRoomId !== undefined);
  const leave = async () => {
    await tap(ann.page, "挂断");
    await tap(ann.page, "离开会议");
    await expect(button(ann.page, "挂断")).toBeHidden();
  };

  await openChat(ann, "周会");
  await tap(ann.page, "更多");
  await tap(ann.page, "视频会议");
  await tap(ann.page, "开启视频");
  await expect(ann.page.locator("video")).toBeVisible();
  expect(await filming()).toBe(1);
  await tap(ann.page, "停止视频");
  await expect.poll(filming).toBe(0);

  // The camera and the server take their time, and she leaves meanwhile.
  const before = await opened();
  // From now on the camera takes a second and the room waits for `goOn`, so that both are under
  // way when she goes back.
  await ann.page.evaluate(() => Object.assign(globalThis, { cameraDelayMs: 1000 }));
  const { until, goOn } = heldUp();
  server.interfere("rtcRoomCreate", { until, times: 1 });
  await tap(ann.page, "开启视频");
  await tap(ann.page, "开始会议");
  await expect.poll(() => server.asked("rtcRoomCreate").length).toBe(1);
  await back(ann);
  await expect(button(ann.page, "开始会议")).toBeHidden();
  goOn();
  await expect(button(ann.page, "视频会议")).toBeVisible();
  // This has to come before the check of `filming`: until the slow camera has arrived, nothing is
  // filming anyway, and that check would pass too early.
  await expect.poll(opened).toBe(before + 1);
  await expect.poll(filming).toBe(0);
  // The room was created after she had left the sheet, so the app has to leave it again.
  await expect.poll(() => server.asked("rtcRoomLeave").length).toBe(1);
  expect(await isInRoom()).toBe(false);

  await tap(ann.page, "视频会议");
  await server.suspend();
  await tap(ann.page, "开始会议");
  await reads(ann.page, "操作失败");
  await server.resume();
  // The sheet is still open after the failure, so the same button can be tried again.
  await tap(ann.page, "开始会议");
  await expect.poll(isInRoom).toBe(true);
  await leave();

  await his.rtcRoomCreate({ rtcRoomName: "复盘", chatId });
  const card = ann.page.getByRole("listitem").filter({ hasText: "复盘" });
  // Exact, since "加入" alone would also match longer names that contain it.
  const join = card.getByRole("button", { name: "加入", exact: true });
  await expect(join).toBeVisible();
  await server.suspend();
  await join.click();
  await reads(ann.page, "操作失败");
  await server.resume();
  await join.dblclick();
  // Set after the sheet has been opened from the card, and for one time only: the first attempt to
  // join fails and the second gets in.
  server.interfere("rtcRoomJoin", { fail: 500, times: 1 });
  await tap(ann.page, "加入会议");
  await reads(ann.page, "操作失败");
  await tap(ann.page, "加入会议");
  await expect.poll(isInRoom).toBe(true);
  await leave();
});

test("a camera belongs to whoever needs it last: the scanner, the sheet of a meeting, a call", async ({
  server,
  ann,
  bob,
}) => {
  const { rtcRoomId } = await server.as(bob.phoneNumber).rtcRoomCreate({ rtcRoomName: "复盘" });
  const { rtcRoomNumberId = "" } = server.world.rooms.get(rtcRoomId)?.base ?? {};
  await Promise.all([open(ann), begin(bob)]);
  const { filming } = await watchCamera(ann);
  await tap(ann.page, "新建");
  await ann.page.getByText("扫一扫").click();
  await expect.poll(filming).toBe(1);

  const link = `${server.url}${meetingLinkPath}${rtcRoomNumberId}?action=qrCode`;
  const follow = () => ann.lab(({ actions }, link) => actions.openUrl(link), link);
  await follow();
  // Spaces go after the third and the sixth digit, so that 123456789 would read "123 456 789".
  await expect(numberField(ann)).toHaveValue(rtcRoomNumberId.replace(/(...)(...)/, "$1 $2 "));
  // The sheet lies over the scanner, which gives the camera up while it is covered.
  await expect.poll(filming).toBe(0);
  await tap(ann.page, "开启视频");
  await expect.poll(filming).toBe(1);
  await tap(ann.page, "关闭");
  await expect(numberField(ann)).toBeHidden();
  // Closing the sheet ends its own film and uncovers the scanner, which opens the camera again.
  // One film is left, not two.
  await expect.poll(filming, "the scanner goes on").toBe(1);

  await follow();
  await tap(ann.page, "加入会议");
  // Joining takes the scanner's page away, so that nothing can claim the camera when the call is
  // made small.
  await expect(onPage(ann.page, "/home/message/qrCodeScanner")).toHaveCount(0);
  await expect(button(ann.page, "张三 (我)")).toBeVisible();
  await tap(ann.page, "缩小");
  await expect(button(ann.page, "返回通话")).toBeVisible();
  // Asked once and not polled: by the time the call is small, no film may be running.
  expect(await filming(), "nobody scans any more").toBe(0);
  await ann.lab(({ calls }) => calls.hangUp());

  await follow();
  await tap(ann.page, "开启视频");
  await expect(ann.page.getByRole("form").locator("video")).toBeVisible();
  // Bob calls while the sheet shows her own picture. Answering by voice closes the sheet and has
  // to end its film as well.
  await bob.lab(({ calls }, userId) => calls.call(userId), ann.userId);
  await tap(ann.page, "语音接听");
  await expect(button(ann.page, "挂断")).toBeVisible();
  await expect(numberField(ann)).toBeHidden();
  await expect.poll(filming).toBe(0);
});

test("a meeting goes to a group and to someone new, who both find its card and the note once", async ({
  server,
  ann,
  cat,
}) => {
  const her = server.as(ann.phoneNumber);
  const { chatId } = await her.groupCreate({ groupName: "周会", userIdList: [cat.userId] });
  await open(ann);
  await tap(ann.page, "视频会议");
  await tap(ann.page, "发起视频会议");
  await tap(ann.page, "开始会议");
  await tap(ann.page, "Lumora会议");
  await expect(ann.page.getByRole("heading", { name: "张三的视频会议" })).toBeVisible();
  await tap(ann.page, "分享至聊天");

  const { page } = ann;
  const windowTop = async () => (await button(page, "返回通话").boundingBox())?.y;
  // The small window of the meeting could cover the search field, so this waits until it lies more
  // than 300 pixels down.
  await expect.poll(windowTop, "the search is free").toBeGreaterThan(300);
  await tap(page, "多选");
  await page.getByRole("checkbox", { name: /周会/ }).click();
  await page.getByPlaceholder("搜索用户、聊天").fill("秦朗");
  await page.getByRole("checkbox", { name: /^秦朗/ }).click();
  await tap(page, "确定 (2)");
  await expect(page.getByText("分享视频会议到:")).toBeVisible();
  await page.getByPlaceholder("留言").fill("都来一下");
  // One of the two chats fails and the other gets its messages. The button then reads "确定 (1)", so
  // only the failed chat is still selected for the next try.
  server.interfere("msgSend", { fail: 40000000, times: 1 });
  await tap(page, "发送");
  await reads(page, "分享失败");
  await tap(page, "确定 (1)");
  await tap(page, "发送");
  await reads(page, "分享成功");
  await tap(page, "加入视频会议");
  await reads(page, "你已在视频会议中，请先退出当前会议再加入");

  const newcomer = server.as("13800138041");
  const { chat } = await newcomer.privateCreateOrGet({ userId: ann.userId });
  // Both chats are read from the server, to show that the second try gave nothing twice to the
  // chat that had succeeded.
  for (const id of [chatId, chat.chatId]) {
    const latest = { chatId: id, direction: dto.PullDirection.LATEST, limit: 9n };
    const { msgList } = await her.msgPullByChat(latest);
    const kinds = msgList.map(({ msgContent }) => msgContent.body.case ?? "");
    // Drops the notes about the group itself, whose kinds begin with "group". The latest message
    // comes first, so the rest is turned round: the card, then the note.
    const written = kinds.filter((kind) => !kind.startsWith("group"));
    expect(written.reverse()).toEqual(["rtcRoomCard", "text"]);
  }

  // Nobody is asked into a meeting that has closed meanwhile.
  await tap(page, "返回通话");
  await tap(page, "Lumora会议");
  await tap(page, "分享至聊天");
  // She is alone in the meeting, so hanging up closes it while the page for sharing is still open.
  await ann.lab(({ calls }) => calls.hangUp());
  await page.getByRole("button", { name: /^周会/ }).click();
  await tap(page, "发送");
  await reads(page, "分享失败");
});

/**
 * Types for what `watchCamera` puts on the page's global object. They are declared with `var`,
 * since `let` and `const` don't become properties of `globalThis`.
 */
declare global {
  var films: MediaStreamTrack[];
  var cameraDelayMs: number;
}
