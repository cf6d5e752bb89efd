/*
 * Lets phones call each other and checks where it rings, when it falls silent and what stays on
 * the screen. Every test opens its phones with `openListening`, which records the media elements
 * that are played, so that `rings` can ask later whether a looping one is still running. Calls
 * start through the page's own code, while answering, refusing and cancelling mostly go through
 * the buttons. The tests cover a call that goes on in a small window above the pages, calls that
 * end early, and a page that is left or reloaded.
 */
import { ringTone } from "../server/demo/media";
import * as dto from "../src/dto";
import { expect, test } from "./fixtures";
import { open } from "./member";
import { button, tap } from "./on_screen";
import type { Phone } from "./phone";
import { swipe } from "./swipe";
import { reads } from "./toasts";

declare global {
  // It has to be `var`: a `let` or `const` here wouldn't be known as a property of `globalThis`.
  // The set lives in the page, not in the test's own process.
  var played: Set<HTMLMediaElement>;
}

/** From the beginning on one knows what sounds there. */
async function openListening(phone: Phone, member?: Phone): Promise<void> {
  await open(phone, member);
  // The change to `play` lasts as long as the loaded document, so after a reload a phone has to be
  // opened this way again before `rings` can be used.
  await phone.page.evaluate(() => {
    globalThis.played = new Set();
    const { play } = HTMLMediaElement.prototype;
    // An arrow function wouldn't do, since `this` must be the element that plays. Recording it
    // here also catches elements that were never put into the document.
    HTMLMediaElement.prototype.play = function () {
      played.add(this);
      return play.call(this);
    };
  });
}

/**
 * Elements stay in the set after they stop, hence the look at `paused`. Asking for `loop` leaves
 * out those that play the sound or picture of a talk without repeating.
 */
const rings = ({ page }: Phone) =>
  page.evaluate(() => [...played].some(({ loop, paused }) => loop && !paused));
const call = (caller: Phone, called: Phone) =>
  caller.lab(({ calls }, userId) => calls.call(userId), called.userId);
const speak = (phone: Phone) => phone.lab(({ calls }) => calls.connected().then(calls.speak));
const back = ({ page }: Phone) => page.evaluate(() => history.back());
const callWindow = ({ page }: Phone) => button(page, "返回通话");

/** On a small phone, in the largest type, a thumb that slips off the refusal accepts nothing. */
async function standClear({ page }: Phone): Promise<void> {
  const size = page.viewportSize();
  await page.setViewportSize({ width: 320, height: 568 });
  await page.evaluate(() => {
    document.documentElement.dataset.fontSize = "XXXXL";
  });
  const edges = async (name: string) => {
    const { x = 0, width = 0 } = (await button(page, name).boundingBox()) ?? {};
    return { left: x, right: x + width };
  };
  const refusal = await edges("拒绝");
  for (const name of ["视频接听", "语音接听"]) {
    // If the refusal spans 20 to 84, for example, an accepting button has to start beyond 108.
    expect((await edges(name)).left, name).toBeGreaterThan(refusal.right + 24);
  }
  await page.evaluate(() => {
    document.documentElement.dataset.fontSize = "M";
  });
  if (size) await page.setViewportSize(size);
}

test.beforeEach(({ server: { world } }) => {
  const orgInfo = dto.make(dto.OrgInfoSchema, { soundCalling: ringTone(world) });
  world.org = dto.change(world.org, { orgInfo });
});

test("a phone rings above all that is open, and the call goes on above the pages", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  // Cat's phone is opened as Bob's second one, so both should ring together and fall silent
  // together.
  await Promise.all([openListening(ann), openListening(bob), openListening(cat, bob)]);
  await tap(bob.page, "新建");
  await call(ann, bob);
  for (const phone of [ann, bob, cat]) await expect.poll(() => rings(phone)).toBe(true);
  await expect(ann.page.getByText("正在发起视频通话")).toBeVisible();
  // Going back on one phone doesn't refuse the call: the other still offers to answer, and so does
  // this one.
  await back(bob);
  await expect(button(cat.page, "语音接听")).toBeVisible();
  await tap(bob.page, "视频接听");
  await expect(button(cat.page, "拒绝")).toBeHidden();
  for (const phone of [ann, bob, cat]) await expect.poll(() => rings(phone)).toBe(false);
  await Promise.all([speak(ann), speak(bob)]);

  // Who calls next is heard only where nobody is talking.
  const next = server.as("13800138004");
  const { rtcRoomId } = await next.rtcRoomCreate({ rtcRoomName: "周会" });
  await next.rtcRoomMemberInvite({ rtcRoomId, userIdList: [bob.userId] });
  await expect(button(bob.page, "拒绝")).toBeVisible();
  await expect.poll(() => rings(cat)).toBe(true);
  // Read once, and only after the other phone rings: polling for `false` would pass before a ring
  // had time to begin.
  expect(await rings(bob)).toBe(false);
  await tap(bob.page, "拒绝");

  // A call between two has no link.
  await tap(bob.page, "Lumora会议");
  await expect(button(bob.page, "分享至聊天")).toBeVisible();
  await expect(bob.page.getByText("邀请链接")).toBeHidden();
  await expect(button(bob.page, "复制入会信息")).toBeHidden();
  await back(bob);

  // Back doesn't leave the call, and the same picture goes on moving in the window.
  const video = await bob.page.locator("video:visible").first().elementHandle();
  const moves = () =>
    video?.evaluate(async (element: HTMLVideoElement) => {
      const before = element.currentTime;
      await new Promise((resolve) => setTimeout(resolve, 500));
      // A time that goes from 3.0 to 3.4 counts as moving. An element taken out of the document
      // never does, even if another shows the same picture.
      return element.isConnected && element.currentTime > before;
    });
  await expect.poll(moves).toBe(true);
  await back(bob);
  await expect(callWindow(bob)).toBeInViewport({ ratio: 1 });
  await expect.poll(moves).toBe(true);

  // The pages beneath can be used, and each that opens wants to be seen.
  await expect(button(bob.page, "新建")).toBeHidden();
  await back(bob);
  await tap(bob.page, "通讯录");
  await swipe(bob.page, [300, 140], [-100, 900]);
  // The window has to come to rest at the left edge with its top at 844 - 150 = 694; polling
  // leaves it time to get there.
  await expect.poll(() => callWindow(bob).boundingBox()).toMatchObject({ x: 0, y: 844 - 150 });
  await callWindow(bob).tap();
  await expect(callWindow(bob)).toBeHidden();
  await bob.lab(({ base }) => void base.nav.push("/searchGlobal"));
  await expect(callWindow(bob)).toBeVisible();
  await back(bob);
  await expect(bob.page.getByRole("heading", { name: "通讯录" })).toBeVisible();
  await back(bob);
  // Still the element picked up at the start, after the call has changed between full screen and
  // window several times.
  await expect.poll(moves).toBe(true);

  await ann.lab(({ calls }) => calls.hangUp());
  await expect(callWindow(bob)).toBeHidden();
});

test("a call that is refused or given up leaves nothing behind", async ({ server, ann, bob }) => {
  await Promise.all([openListening(ann), openListening(bob)]);
  await call(ann, bob);
  await standClear(bob);
  await tap(bob.page, "拒绝");
  await reads(ann.page, "李四已拒绝视频通话");
  await expect(button(ann.page, "取消")).toBeHidden();

  await call(ann, bob);
  await expect.poll(() => rings(bob)).toBe(true);
  await tap(ann.page, "取消");
  await expect(button(bob.page, "拒绝")).toBeHidden();
  await expect.poll(() => rings(bob)).toBe(false);

  // Nobody waits for a server that doesn't answer.
  await call(ann, bob);
  server.setSilent(true);
  await tap(ann.page, "取消");
  await expect(button(ann.page, "取消")).toBeHidden({ timeout: 2000 });
  // Ann's cancelling hasn't taken the card off Bob's phone, so he has to get rid of it himself,
  // also without an answer.
  await tap(bob.page, "拒绝");
  await expect(button(bob.page, "拒绝")).toBeHidden({ timeout: 2000 });
  server.setSilent(false);

  // Each calls the other: the card lies above the own call, and whoever accepts it has both talk.
  await call(ann, bob);
  await call(bob, ann);
  await tap(bob.page, "语音接听");
  // Bob alone accepts. Ann's phone has to connect too, and drop both her own outgoing call and the
  // card of his, without a tap from her.
  await Promise.all([ann, bob].map((phone) => phone.lab(({ calls }) => calls.connected())));
  await expect(ann.page.getByText("正在发起视频通话")).toBeHidden();
  await expect(button(ann.page, "拒绝")).toBeHidden();

  // The media client gives up.
  await ann.lab(({ store }) =>
    store.currentState().uiMeetingPage.livekitRoomState?.room?.disconnect(),
  );
  await reads(ann.page, "连接已断开，请检查当前设备的网络设置");
  await reads(bob.page, "视频通话已结束");
});

test("a call outlives a link to another app, and ends when its page reloads", async ({
  ann,
  bob,
}) => {
  await Promise.all([openListening(ann), openListening(bob)]);
  await call(ann, bob);
  await tap(bob.page, "语音接听");
  await speak(ann);
  await ann.page.evaluate(async () => {
    // The listener has to be there before the address changes. Waiting for the event makes sure
    // that the page has been told it is being left before Bob's side is checked.
    const leaving = new Promise((resolve) => addEventListener("beforeunload", resolve));
    location.assign("mailto:li@example.org");
    await leaving;
  });
  await expect.poll(() => bob.lab(({ calls }) => calls.perceived())).toEqual({ seen: 1, heard: 1 });

  await ann.page.reload();
  await reads(bob.page, "视频通话已结束");

  await openListening(ann);
  await call(ann, bob);
  await expect(button(bob.page, "拒绝")).toBeVisible();
  // Here the call is still ringing, so the reload has to withdraw it from Bob's phone rather than
  // end a talk.
  await ann.page.reload();
  await expect(button(bob.page, "拒绝")).toBeHidden();
});
