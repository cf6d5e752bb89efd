/*
 * Checks the layout of the meeting on ann's phone: which tiles and buttons are in view, where they
 * lie and how large they are. Only her phone shows pages; the others merely have a session and act
 * through phone.lab. In the first two tests the room grows out of a call that ann makes to bob and
 * then widens to cat, while the last one starts a meeting and joins it by id. Sizes and places are
 * mostly polled, as the layout may take a moment to settle.
 */
import type { Locator, Page } from "@playwright/test";
import { expect, test } from "./fixtures";
import { begin, open } from "./member";
import { button, tap } from "./on_screen";
import type { Phone } from "./phone";
import { swipe } from "./swipe";

const invite = (phone: Phone, userIdList: readonly string[]) =>
  phone.lab(
    ({ actions, store }, userIdList) =>
      store.perform(new actions.RtcRoomMemberInviteAction({ userIdList })),
    userIdList,
  );
const answer = (phone: Phone) => phone.lab(({ calls }) => calls.answer({ isAccepted: true }));
/**
 * A box with y 700 and height 40 gives top 700 and bottom 740. A view without a box gives 0 for
 * both.
 */
const edgesOf = async (view: Locator) => {
  const { y, height } = (await view.boundingBox()) ?? { y: 0, height: 0 };
  return { top: y, bottom: y + height };
};
const tile = ({ page }: Phone, name: string) => button(page, name).locator("..");

/** As a phone does by itself. Playwright's own way of it wants a window that doesn't fill the screen. */
async function layDown(page: Page): Promise<void> {
  // Speaks to the browser by its DevTools protocol, which Playwright offers for Chromium only.
  const session = await page.context().newCDPSession(page);
  const screen = { width: 844, height: 390, deviceScaleFactor: 2, mobile: true };
  await session.send("Emulation.setDeviceMetricsOverride", screen);
}

/** Ann's phone shows the room, in which all three are. */
async function meet(ann: Phone, bob: Phone, cat: Phone): Promise<void> {
  await Promise.all([open(ann), begin(bob), begin(cat)]);
  // One step at a time, since each answer needs a call or an invitation that has already gone out.
  await ann.lab(({ calls }, userId) => calls.call(userId), bob.userId);
  await answer(bob);
  await invite(ann, [cat.userId]);
  await answer(cat);
}

test("a shared screen fills a phone that lies on its side, and leaves it as it was", async ({
  ann,
  bob,
  cat,
}) => {
  const { page } = ann;
  const isFull = () => page.evaluate(() => document.fullscreenElement !== null);
  const sharing = page.getByText("王五正在共享屏幕");
  await meet(ann, bob, cat);
  // Sharing hands back the function that ends it. It is kept on cat's page, where a later callback
  // can call it.
  await cat.lab(async ({ calls }) => Object.assign(globalThis, { end: await calls.share() }));

  await sharing.dblclick();
  await expect(button(page, "其他成员")).toBeVisible();
  // Negative when the chat button ends above the sign: a bottom of 700 and a top of 720 give -20.
  const overlap = async () =>
    (await edgesOf(button(page, "说点什么"))).bottom - (await edgesOf(sharing)).top;
  await expect.poll(overlap).toBeLessThan(0);
  await tap(page, "旋转屏幕");
  await expect.poll(isFull).toBe(true);
  await layDown(page);
  await expect(button(page, "静音")).not.toBeInViewport();
  await expect(sharing).toBeHidden();
  // The middle of the 844 by 390 screen. A tap there brings the hidden controls back into view.
  await page.touchscreen.tap(422, 195);
  await expect(button(page, "静音")).toBeInViewport();
  await expect(sharing).toBeInViewport();

  await cat.lab(() => end());
  await expect(tile(ann, "李四")).toBeVisible();
  await expect(sharing).toBeHidden();
  await expect.poll(isFull).toBe(false);
  await tap(page, "静音");
  await expect(button(page, "解除静音")).toBeVisible();
  // The controls are in view at this point, so this tap hides them and the next one brings them
  // back, which hanging up needs.
  await page.touchscreen.tap(422, 195);
  await expect(button(page, "挂断")).not.toBeInViewport();
  await page.touchscreen.tap(422, 195);
  await tap(page, "挂断");
  await tap(page, "离开会议");
  await expect(button(page, "挂断")).toBeHidden();
});

declare global {
  var end: () => Promise<unknown>;
}

test("pages of tiles for who is there and who is being called; a large one lives on", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  const { page } = ann;
  await meet(ann, bob, cat);
  // Three are in the room and four more get called. The first page has space for three of the
  // called, and the fourth comes into view only after a swipe to the left.
  const others = [...server.world.members.values()].filter(
    ({ id }) => ![ann, bob, cat].some(({ userId }) => userId === id),
  );
  await invite(
    ann,
    others.slice(0, 4).map(({ id }) => id),
  );
  const called = page.getByText("(呼叫中...)");
  await expect(called).toHaveCount(4);
  for (const index of [0, 1, 2]) await expect(called.nth(index)).toBeInViewport();
  await expect(called.last()).not.toBeInViewport();
  await swipe(page, [340, 300], [50, 300]);
  await expect(called.last()).toBeInViewport();
  // Back to the first page, where the names measured below are.
  await swipe(page, [50, 300], [340, 300]);

  // On a small phone too, nobody's name lies below the way to the chat.
  await page.setViewportSize({ width: 320, height: 568 });
  const bar = await edgesOf(button(page, "说点什么"));
  // Unlike an expectation, all() doesn't wait: it takes the buttons that are there at this moment.
  const names = await page.getByRole("button", { name: /^(张三|李四|王五)/ }).all();
  for (const name of names) expect((await edgesOf(name)).bottom).toBeLessThan(bar.top);
  await page.setViewportSize({ width: 390, height: 844 });

  await bob.lab(({ calls }) => calls.speak());
  await tile(ann, "李四").locator("video").dblclick();
  await expect(button(page, "其他成员")).toBeVisible();
  await ann.lab(({ calls }) => calls.comeAnew());
  // A locator looks its element up anew at each use, so this one finds the video that is there
  // after the call has come anew. Its width of 390 is that of the whole screen.
  const large = tile(ann, "李四").locator("video");
  await expect.poll(async () => (await large.boundingBox())?.width).toBe(390);
  const time = () => large.evaluate((video: HTMLVideoElement) => video.currentTime);
  const before = await time();
  // A picture that stands still would pass the check of its size, so the video's time has to move
  // on by more than half a second.
  await expect.poll(time).toBeGreaterThan(before + 0.5);

  await tile(ann, "王五").dblclick({ position: { x: 30, y: 70 } });
  await expect.poll(async () => (await tile(ann, "王五").boundingBox())?.width).toBe(390);

  await tap(page, "缩小");
  // On a screen 390 wide, 230 + 150 leaves a margin of 10 at the right.
  const place = { x: 230, y: 66, width: 150, height: 150 };
  await expect.poll(() => button(page, "返回通话").boundingBox()).toEqual(place);
});

test("a second phone of mine has a tile whose camera is turned on that phone", async ({
  ann,
  bob,
}) => {
  // Bob's phone signs in as ann, which is why both tiles bear her name and the note that it is me.
  await Promise.all([open(ann), begin(bob, ann)]);
  const rtcRoomId = await ann.lab(({ calls }) => calls.meetingStart());
  await bob.lab(({ calls }, id) => calls.meetingJoin(id), rtcRoomId);
  await bob.lab(({ calls }) => calls.speak());
  const tiles = button(ann.page, "张三 (我)");
  const turn = button(ann.page, "切换摄像头");
  await expect(tiles).toHaveCount(2);
  // Only bob's phone sends a picture so far, and ann's phone offers no way to turn a camera that
  // isn't its own. Once she sends too there are two videos, but still one such button.
  await expect(ann.page.locator("video")).toHaveCount(1);
  await expect(turn).toHaveCount(0);
  await ann.lab(({ calls }) => calls.speak());
  await expect(ann.page.locator("video")).toHaveCount(2);
  await expect(turn).toHaveCount(1);
});
