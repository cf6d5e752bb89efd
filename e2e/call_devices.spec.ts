/*
 * Checks what a camera and a microphone do to the other side of a call: who is seen and heard,
 * what a host may switch off or ask for, and what happens when a device is refused or comes late.
 * The first test is one long call in which each part starts from the devices as the last one left
 * them. The second replaces getUserMedia in Ann's page, and steers it through two globals.
 */
import * as dto from "~/dto";
import { changeRoom, type RoomChanges } from "../server/testing/change_room";
import { expect, test } from "./fixtures";
import { begin, open } from "./member";
import { button, tap } from "./on_screen";
import type { Phone } from "./phone";
import { reads, unreadToasts } from "./toasts";

const call = (caller: Phone, called: Phone) =>
  caller.lab(({ calls }, userId) => calls.call(userId), called.userId);
const answer = (phone: Phone) => phone.lab(({ calls }) => calls.answer({ isAccepted: true }));
const perceived = (phone: Phone) => phone.lab(({ calls }) => calls.perceived());
/**
 * The button carries the person's name, and its parent is the tile that also holds the video.
 */
const tile = ({ page }: Phone, name: string) => button(page, name).locator("..");

test("each decides what the others see and hear, also in a floating window and without a connection", async ({
  server,
  ann,
  bob,
}) => {
  await Promise.all([open(ann), open(bob)]);
  await call(ann, bob);
  await answer(bob);

  // The caller's devices begin by themselves, those of the other one as he has chosen.
  await expect(tile(bob, "张三").locator("video")).toBeVisible();
  await expect(tile(ann, "李四").locator("video")).toBeHidden();
  // Ann has pressed nothing and is perceived already, while Bob has to switch on both devices
  // himself.
  await expect.poll(() => perceived(bob)).toEqual({ seen: 1, heard: 1 });
  await tap(bob.page, "开启视频");
  await tap(bob.page, "解除静音");
  await expect.poll(() => perceived(ann)).toEqual({ seen: 1, heard: 1 });

  await tap(ann.page, "扬声器");
  await button(ann.page, "取消").waitFor(); // the button beneath the sheet has the same name
  await tap(ann.page, "静音");
  await expect(button(ann.page, "已静音")).toBeVisible();
  await expect.poll(() => perceived(ann)).toEqual({ seen: 1, heard: 0 });

  // The same picture goes on in the window. There a host switches off, and asks to switch on what is off.
  const video = await tile(bob, "张三").locator("video").elementHandle();
  await tap(bob.page, "缩小");
  await expect(button(bob.page, "停止视频")).toBeHidden();
  expect(
    await video?.evaluate((video: HTMLVideoElement) => video.isConnected && !video.paused),
  ).toBe(true);
  const [room] = [...server.world.rooms.values()].slice(-1);
  if (!room) throw new Error("there is no room");
  const host = server.as(ann.phoneNumber);
  const type = dto.RtcRoomShareType.RTC_ROOM_SHARE_CAMERA;
  // With isMute the host switches cameras off, without it they are asked to be switched on.
  const invite = (isMute: boolean) =>
    host.rtcRoomMemberShareInvite({ rtcRoomId: room.id, type, isMute, isAll: true });
  const question = bob.page.getByText("张三邀请你打开摄像头");
  // Bob's camera is on at this moment, so the first request must not raise a question. The second
  // one switches it off.
  await invite(false);
  await invite(true);
  await reads(bob.page, "主持人已关闭您的摄像头");
  await expect(tile(ann, "李四").locator("video")).toBeHidden();
  await expect(question).toBeHidden();
  // The first time Bob goes to another page and the question disappears. The second time it stays
  // open.
  for (const goElsewhere of [true, false]) {
    await invite(false);
    await expect(question).toBeVisible();
    if (!goElsewhere) continue;
    await bob.lab(({ base }) => base.nav.popUntil("/home"));
    await expect(question).toBeHidden();
  }
  // This comes while the earlier question is still there. One press has to settle both.
  await invite(false);
  await tap(bob.page, "确定");
  await expect(tile(ann, "李四").locator("video")).toBeVisible();
  await expect(question).toBeHidden();

  // Where only hosts may show themselves, anybody can still stop.
  const change = (changes: RoomChanges) => changeRoom(server, host, room.id, changes);
  await tap(bob.page, "返回通话");
  // The rule keeps cameras from being switched on, but one that runs goes on until Bob stops it.
  await change({ info: { allowCamera: false } });
  await tap(bob.page, "停止视频");
  await expect(tile(ann, "李四").locator("video")).toBeHidden();
  // A normal tap would wait for the button to become enabled. The event is sent past that check.
  await button(bob.page, "开启视频").dispatchEvent("click"); // it looks disabled, and says why
  await reads(bob.page, "仅主持人可以开启摄像头");
  // As a co-host Bob is exempt from the rule, which itself stays in force.
  await change({ base: { coHostIdList: [bob.userId] } });
  await reads(bob.page, "你已成为会议联席主持人");
  await tap(bob.page, "开启视频");
  await expect(tile(ann, "李四").locator("video")).toBeVisible();

  // Turned sideways a tap brings what there is to do, and whoever is live can fall silent without the server.
  await ann.page.setViewportSize({ width: 844, height: 390 });
  await expect(button(ann.page, "挂断")).not.toBeInViewport();
  // The middle of the screen, 844 / 2 and 390 / 2, away from the controls that are hidden at
  // first.
  await ann.page.touchscreen.tap(422, 195);
  await ann.context.setOffline(true);
  server.cutSockets(ann.phoneNumber);
  await ann.lab(({ calls }) => calls.reconnecting());
  await tap(ann.page, "静音");
  await tap(ann.page, "停止视频");
  // Bob stops perceiving Ann while her phone can't reach the server, so this doesn't depend on the
  // server's word.
  await expect.poll(() => perceived(bob)).toEqual({ seen: 0, heard: 0 });
  await ann.context.setOffline(false);
  await ann.lab(({ calls }) => calls.connected());
  // Once she is connected again the server learns of it too, and Bob's page takes the video away.
  await expect(tile(bob, "张三").locator("video")).toBeHidden();

  await tap(ann.page, "挂断");
  await tap(ann.page, "离开会议");
  await expect(button(ann.page, "挂断")).toBeHidden();
  await reads(bob.page, "视频通话已结束");
});

test("a device that can't be had says so, and one that comes too late is freed", async ({
  ann,
  bob,
}) => {
  await Promise.all([open(ann), begin(bob)]);
  await ann.page.evaluate(() => {
    const { mediaDevices } = navigator;
    const ask = mediaDevices.getUserMedia.bind(mediaDevices);
    Object.assign(globalThis, { tracks: [], refused: ["audio", "video"] });
    mediaDevices.getUserMedia = async (constraints = {}) => {
      // A request with audio takes 500 ms. One for video alone fails at once while video is
      // refused, and otherwise takes 2000 ms, long enough to hang up in the meantime.
      const delayMs = constraints.audio ? 500 : refused.includes("video") ? 0 : 2000;
      const isRefused = refused.some((kind) => constraints[kind]);
      // The device is opened before the wait, so its tracks are already live when they reach the
      // app late.
      const stream = isRefused ? undefined : await ask(constraints);
      await new Promise((resolve) => setTimeout(resolve, delayMs));
      if (!stream) throw new DOMException("", "NotAllowedError");
      tracks.push(...stream.getTracks());
      return stream;
    };
  });
  await call(ann, bob);
  await answer(bob);
  // Both kinds are refused here, yet the list expected holds the microphone's message alone.
  const told = expect.poll(() => unreadToasts(ann.page), "who isn't heard has to know that");
  await told.toEqual(["请检查麦克风权限是否开启"]);

  await ann.page.evaluate(() => Object.assign(globalThis, { refused: ["video"] }));
  await tap(ann.page, "解除静音");
  await expect(button(ann.page, "静音")).toBeVisible();
  await tap(ann.page, "开启视频");
  await reads(ann.page, "请检查摄像头权限是否开启");

  await ann.page.evaluate(() => Object.assign(globalThis, { refused: [] }));
  await tap(ann.page, "开启视频");
  // Comes within the two seconds that the camera takes, so its tracks arrive when the call is
  // over.
  await ann.lab(({ calls }) => calls.hangUp());
  // The video track has to have arrived first. Otherwise the count of live tracks could be zero
  // just because the camera wasn't there yet.
  await expect
    .poll(() => ann.page.evaluate(() => tracks.map((track) => track.kind)))
    .toContain("video");
  await expect
    .poll(() =>
      ann.page.evaluate(() => tracks.filter((track) => track.readyState === "live").length),
    )
    .toBe(0);
});

/**
 * They have to be declared with var, since let and const don't become properties of globalThis.
 */
declare global {
  var tracks: MediaStreamTrack[];
  var refused: readonly ("audio" | "video")[];
}
