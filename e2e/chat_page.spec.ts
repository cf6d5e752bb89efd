/*
 * Opens chat pages in a browser against a local server and checks scrolling, unread messages, read
 * reports and what happens when a group ends or someone is removed. Mostly one person writes
 * through the server's calls while another's page is watched. The list scrolls from its end:
 * scrollTop is 0 at the newest message and negative further up, which the helpers build on. What
 * moves from frame to frame is measured inside the page, and what the app has loaded or reported
 * is read from the calls that the server was asked.
 */
import type { Page } from "@playwright/test";
import * as dto from "~/dto";
import type { LocalServer } from "../server";
import { textMsg, textOfMsg } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";
import type { Phone } from "./phone";
import { scrollTo } from "./scroll_to";
import { swipe } from "./swipe";
import { numbers, talk } from "./talk";

/**
 * Exact, since "1" would otherwise also find "10" and "100".
 */
const shown = (page: Page, text: string) =>
  page.getByRole("listitem").getByText(text, { exact: true });

/** What scrolls the messages. */
const scroller = (page: Page) => page.getByRole("list").locator("../..");

const olderPulls = (server: LocalServer) =>
  server.asked("msgPullByChat").filter(({ direction }) => direction === dto.PullDirection.OLDER);

/** What someone's phone has reported as read. */
async function textsReadBy(server: LocalServer, reader: Phone) {
  const msgIdList = server.asked("msgRead").flatMap((read) => read.msgIdList);
  return (await server.as(reader.phoneNumber).msgGet({ msgIdList })).msgList.map(textOfMsg);
}

test("at the bottom new messages come into view", async ({ server, ann, bob }) => {
  const chat = await talk(server, ann, bob);
  await openChat(bob, ann.name);
  for (const text of numbers(1, 6)) {
    await chat.say(text);
    await expect(shown(bob.page, text)).toBeInViewport({ ratio: 1 });
  }
  // The name matches in part, so this also rules out a button with a count, such as "1 条新消息".
  await expect(bob.page.getByRole("button", { name: "新消息" })).toBeHidden();
});

test("a jump ends the flight of a thrown list, and one to the end still lets new messages in", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await talk(server, ann, bob);
  const writer = server.as(ann.phoneNumber);
  // Gives the id of what it sent, so that an answer can itself be answered.
  const answer = async (text: string, replyMsgId = "") => {
    const { msgId } = await writer.msgSend({ chatId: chat.id, ...textMsg(text), replyMsgId });
    return msgId;
  };
  const [first] = await chat.say("first");
  // Thirty answers put "first" far above the end, while "last" stands right before the answer that
  // quotes it. So one jump is long and the other ends near the newest message.
  for (const text of numbers(1, 30)) await answer(text, first);
  await answer("answer", await answer("last"));
  await openChat(bob, ann.name);

  const target = bob.page.locator("[data-jump-target]");
  const jump = async (quoted: string) => {
    const quote = bob.page.getByRole("listitem").getByRole("button", { name: `: ${quoted}` });
    // It is marked for a moment, so the page itself looks.
    await quote.first().evaluate(async (button, quoted) => {
      button.dispatchEvent(new MouseEvent("click", { bubbles: true })); // a finger would stop the list
      const target = () => document.querySelector("[data-jump-target]")?.textContent;
      // The mark must be on the quoted message, not just on any. Nothing limits this loop but the
      // test's own timeout.
      while (!target()?.includes(quoted)) await new Promise(requestAnimationFrame);
    }, quoted);
    // The mark has to be gone before the next jump, which could otherwise take an old mark for its
    // own.
    await expect(target).toHaveCount(0);
  };
  await jump("last");
  for (const text of numbers(1, 4)) {
    // Nine lines of "high" and one more make each message ten lines tall, so the list has to move
    // a good way to show it.
    await chat.say(`${"high\n".repeat(9)}new ${text}`);
    await expect(scroller(bob.page).getByText(`new ${text}`)).toBeInViewport();
  }
  // The finger goes down by 500 pixels, which throws the list towards older messages. The jump
  // follows without a wait, so that it meets the list in flight.
  await swipe(bob.page, [200, 200], [200, 700]);
  await jump("first");
  await expect(shown(bob.page, "first").first()).toBeInViewport({ ratio: 1 });
});

test("a list that is pulled past its top comes back, though the message under the finger is gone", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await talk(server, ann, bob);
  const member = server.as(bob.phoneNumber);
  // Taken before the numbers are said, so these are the older messages, which are deleted later
  // while the finger is down.
  const { msgList } = await member.msgPullByChat({ chatId: chat.id, limit: 100n });
  await chat.say(...numbers(1, 20));
  const [first = ""] = await chat.texts();
  await openChat(bob, ann.name);
  await scrollTo(shown(bob.page, first), "up");
  const list = scroller(bob.page);
  // The offset is larger than the list can scroll, so the browser stops it at the oldest message.
  await list.evaluate((element) => element.scrollTo(0, -element.scrollHeight));
  // The pull past the top isn't part of scrollTop. It shows as a translate on the scroller's only
  // measured child, and "none" means that the list is at rest.
  const pulled = () =>
    list.evaluate(({ firstElementChild: all }) => all && getComputedStyle(all).translate);

  // Touches are sent one by one through the browser's protocol, because the finger must stay down
  // while messages are deleted.
  const session = await bob.page.context().newCDPSession(bob.page);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...places: readonly number[]) =>
    session.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: places.map((y) => ({ x: 200, y })),
    });
  await touch("touchStart", 300);
  // Ten moves of 20 pixels, from 300 down to 500, all of them past the top.
  for (let y = 320; y <= 500; y += 20) await touch("touchMove", y);
  await expect.poll(pulled).toMatch(/^0px \d/);
  await member.msgDelete({ msgIdList: msgList.map(({ msgId }) => msgId) });
  // Waits until the deletion shows on the page, with "1" now among the topmost, before the finger
  // is lifted.
  await expect(shown(bob.page, "1")).toBeInViewport();
  // No places are given, as the protocol wants an empty list of points when the touch ends.
  await touch("touchEnd");
  await expect.poll(pulled).toBe("none");
});

test("who reads further up stays there, and a button leads to what is new", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await talk(server, ann, bob);
  await chat.say(...numbers(1, 40));
  await openChat(bob, ann.name);
  const read = shown(bob.page, "25");
  await scrollTo(read, "up");
  // Measured once the scrolling is done. The button awaited below proves that the new message has
  // arrived, so an equal box means that it moved nothing.
  const place = await read.boundingBox();

  await chat.say("new");
  await bob.page.getByRole("button", { name: "1 条新消息" }).waitFor();
  expect(await read.boundingBox()).toEqual(place);

  await bob.page.getByRole("button", { name: "1 条新消息" }).click();
  await expect(shown(bob.page, "new")).toBeInViewport({ ratio: 1 });
  await expect(bob.page.getByRole("button", { name: "新消息" })).toBeHidden();
});

test("a button leads to the first of 100 unread messages", async ({ server, ann, bob }) => {
  const chat = await talk(server, ann, bob);
  await chat.say(...numbers(1, 100));
  await openChat(bob, ann.name);
  await expect(shown(bob.page, "100")).toBeInViewport({ ratio: 1 });

  await bob.page.getByRole("button", { name: "100 条未读消息" }).click();
  await expect(shown(bob.page, "1")).toBeInViewport({ ratio: 1 });
  await expect(bob.page.getByText("以下是新消息")).toBeInViewport({ ratio: 1 });
  await expect(bob.page.getByRole("button", { name: "未读消息" })).toBeHidden();
  await expect.poll(() => textsReadBy(server, bob)).toContain("1");
  // The jump from "100" to "1" passes over these. Thirteen messages at either end, 1 to 13 and 88
  // to 100, are left out, as they may have been in view before or after it.
  const unseen = numbers(14, 87);
  const read = await textsReadBy(server, bob);
  expect(read.filter((text = "") => unseen.includes(text))).toEqual([]);
});

test("who reads on from the first unread message sees no message jump", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await talk(server, ann, bob);
  // The count of extra lines runs 0, 7, 2, 9, 4 and so on. As 7 and 12 share no factor, twelve
  // messages in a row have twelve different heights, so no single guess of a row's height fits
  // them.
  await chat.say(
    ...numbers(1, 100).map((text, i) => `${text}\n${"more\n".repeat((i * 7) % 12)}end`),
  );
  await openChat(bob, ann.name);
  await bob.page.getByRole("button", { name: "100 条未读消息" }).click();
  await expect(bob.page.getByText("以下是新消息")).toBeInViewport({ ratio: 1 });

  // The wheel turns what is under the mouse, so the mouse has to be over the list.
  await bob.page.mouse.move(200, 300);
  // Not awaited yet: it watches while the wheel turns below. Its step must equal the wheel's 100
  // pixels.
  const jumps = scroller(bob.page).evaluate(jumpsWhileTurning, 100);
  for (let turns = 0; turns < 40; turns++) {
    await bob.page.mouse.wheel(0, 100);
    // Far shorter than the 30 still frames that end the watching, which take about half a second
    // at 60 frames a second.
    await bob.page.waitForTimeout(30);
  }
  expect(await jumps).toEqual([]);
});

/** How far messages have moved within a frame, where that was no whole number of the wheel's steps. */
async function jumpsWhileTurning(list: HTMLElement | SVGElement, step: number): Promise<number[]> {
  const jumps: number[] = [];
  let tops = new Map<Element, number>();
  // Any movement sets the count back to 0, so it ends only after 30 still frames in a row.
  for (let stillFrames = 0; stillFrames < 30; ) {
    await new Promise(requestAnimationFrame);
    const before = tops;
    const rows = [...list.querySelectorAll("li")];
    tops = new Map(rows.map((row) => [row, row.getBoundingClientRect().top]));
    // Takes a row that stood more than one step below the top a frame ago, so that it is still in
    // sight after the step. In the first frame there is no earlier place, so the list itself is
    // taken. It is in neither map, which gives 0 - 0, no movement.
    const seen = rows.find((row) => (before.get(row) ?? 0) > step) ?? list;
    const way = Math.round((tops.get(seen) ?? 0) - (before.get(seen) ?? 0));
    // A row that goes from 450 to 350 has moved by -100, a whole step. From 450 to 337 it is -113,
    // which leaves -13 and counts as a jump. Rounding first keeps fractions of a pixel from
    // counting.
    if (way % step !== 0) jumps.push(way);
    stillFrames = way === 0 ? stillFrames + 1 : 0;
  }
  return jumps;
}

test("what comes while the app is in the background isn't read before someone looks", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await talk(server, ann, bob);
  await openChat(bob, ann.name);
  await chat.say("seen");
  await expect(shown(bob.page, "seen")).toBeInViewport({ ratio: 1 });
  const readTexts = () => textsReadBy(server, bob);
  await expect.poll(readTexts).toContain("seen");

  await bob.setVisibility("hidden");
  await chat.say("missed");
  // Attached is enough here: the message is loaded, but it lies below what is in view.
  await expect(shown(bob.page, "missed")).toBeAttached();
  await bob.setVisibility("visible");
  await bob.page.getByRole("button", { name: "1 条新消息" }).waitFor();
  // The whole row, not just its text, because the row's height is what the list must be short of
  // its end.
  const missed = bob.page.getByRole("listitem").filter({ hasText: "missed" });
  const { height } = (await missed.boundingBox()) ?? {};
  expect(await hiddenBelow(bob.page), "what was seen stays where it is").toBe(height);
  // Asked once and not polled, after the button has shown that the page is visible again and knows
  // of the message.
  expect(await readTexts()).not.toContain("missed");

  await bob.page.getByRole("button", { name: "1 条新消息" }).click();
  await expect.poll(readTexts).toContain("missed");
});

test("the newest message stays in view while the keyboard takes room", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await talk(server, ann, bob);
  await openChat(bob, ann.name);
  await chat.say("newest");
  await expect(shown(bob.page, "newest")).toBeInViewport({ ratio: 1 });
  // The lower height stands for an open keyboard, and 844 gives the room back. Both the old newest
  // message and one that comes at that height must be whole.
  for (const height of [500, 844]) {
    await bob.page.setViewportSize({ width: 390, height });
    await expect(shown(bob.page, "newest")).toBeInViewport({ ratio: 1 });
    await chat.say(`at ${height}`);
    await expect(shown(bob.page, `at ${height}`)).toBeInViewport({ ratio: 1 });
  }
});

/** How much of the newest message is hidden, once the list has come to rest. */
const hiddenBelow = (page: Page) =>
  scroller(page).evaluate(async (list) => {
    // A few frames let the layout and the scrolling that follows from it happen before the place
    // is read.
    for (let frames = 0; frames < 3; frames++) await new Promise(requestAnimationFrame);
    return Math.round(Math.abs(list.scrollTop)); // it counts from its end upwards
  });

test("what I write stands whole above the composer, also when the phone is turned", async ({
  ann,
  bob,
}) => {
  const { page } = ann;
  await openChat(ann, bob.name);
  for (const text of ["one", "two\ntwo\ntwo", "three"]) {
    await page.getByRole("textbox").fill(text);
    await page.getByRole("button", { name: "发送" }).click();
    const msg = page.getByRole("listitem").filter({ hasText: text });
    await expect(msg, "the server has it").toContainText("未读");
    expect(await hiddenBelow(page)).toBe(0);
  }
  for (const [width, height] of [
    [320, 568],
    [844, 390],
    [390, 844],
  ] as const) {
    await page.setViewportSize({ width, height });
    // Polled, as the list may need some frames after a turn. After sending, above, the first look
    // must already give 0.
    await expect.poll(() => hiddenBelow(page)).toBe(0);
  }
});

test("a text of 200,000 letters is unfolded where one reads it", async ({ server, ann, bob }) => {
  const chat = await talk(server, ann, bob);
  // The piece has 7 characters, and repeat drops the fraction of 28,571.4, so the text has 199,997
  // of them. The last is a space, hence the trim below.
  const long = "long 长 ".repeat(200_000 / 7);
  await chat.say(long);
  await openChat(bob, ann.name);
  const text = bob.page.getByRole("listitem").getByText("long");
  const place = await text.boundingBox();
  expect((await text.textContent())?.length, "more than that would be laid out unseen").toBe(2000);
  await bob.page.getByRole("button", { name: "查看更多" }).click();
  await expect(text).toHaveText(long.trim());
  // Called just for its wait of three frames; the result isn't used.
  await hiddenBelow(bob.page);
  // With 0 digits the two may differ by less than half a pixel, so the text must unfold downwards
  // from where it began.
  expect((await text.boundingBox())?.y).toBeCloseTo(place?.y ?? 0, 0);
});

test("a group that is over asks for no more messages", async ({ server, ann, bob }) => {
  await openChat(ann, "新版本小分队");
  // The page itself asked to enter the chat when it opened, so the group's id can be read from
  // that call.
  const [{ chatId = "" } = {}] = server.asked("chatEnter");
  const owner = server.as(bob.phoneNumber);
  await scroller(ann.page).evaluate(async (list) => {
    list.scrollBy(0, -300);
    // The app learns of it with the next frame, and until then a new message would be followed.
    for (let frames = 0; frames < 2; frames++) await new Promise(requestAnimationFrame);
  });
  await owner.msgSend({ chatId, ...textMsg("bye") });
  const newMsgs = ann.page.getByRole("button", { name: "1 条新消息" });
  await newMsgs.waitFor();
  // Counted after the scrolling and before the group ends, so that a pull caused by the end would
  // show as one more.
  const pulls = olderPulls(server).length;
  await owner.groupDisband({ chatId });
  await expect(ann.page.getByText("无法在已经退出的群聊中发送消息")).toBeVisible();
  const dialog = ann.page.getByRole("dialog").filter({ hasText: '群聊"新版本小分队"已解散' });
  await dialog.waitFor();
  // Going back closes the dialog and leaves the chat open, so the page below it can still be
  // checked.
  await ann.page.goBack();
  await expect(dialog).toBeHidden();
  await expect(newMsgs, "it would lead nowhere").toBeHidden();
  // Gives the list some frames in which it could ask for older messages, before the calls are
  // counted.
  await hiddenBelow(ann.page);
  expect(olderPulls(server)).toHaveLength(pulls);
});

test("that a group without a name is over is told once, and with the name that it had", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  const owner = server.as(bob.phoneNumber);
  const { chatId } = await owner.groupCreate({ userIdList: [ann.userId, cat.userId] });
  await owner.groupShareLinkGet({ chatId, shareType: dto.GroupShareType.QR_CODE });
  await openChat(ann, "李四、张三、王五");
  await owner.groupDisband({ chatId });
  const dialog = ann.page.getByRole("dialog");
  await expect(dialog).toContainText('群聊"李四、张三、王五"已解散');
  await ann.page.waitForTimeout(500); // in which another answer could come
  await ann.page.goBack();
  // A second dialog would still be visible here. The next step back then leaves the chat for the
  // list.
  await expect(dialog).toBeHidden();
  await ann.page.goBack();
  const row = ann.page.getByRole("listitem").filter({ hasText: "已解散" });
  await expect(row).toContainText("李四、张三、王五");
});

test("who is removed from the open group is told so and goes home", async ({
  server,
  ann,
  bob,
}) => {
  await openChat(ann, "新版本小分队");
  const [{ chatId = "" } = {}] = server.asked("chatEnter");
  const { user } = await server.as(ann.phoneNumber).userProfileGet({});
  const userIdList = [user.userId];
  await server.as(bob.phoneNumber).groupMemberListUpdate({ chatId, userIdList, isRemove: true });
  const dialog = ann.page.getByRole("dialog").filter({ hasText: '你已被移除出群聊"新版本小分队"' });
  await dialog.getByRole("button", { name: "确定" }).click();
  await expect(ann.page.locator("[data-page='/chat']")).toHaveCount(0);
  // Waits for another chat first, since a list that is still empty would also lack the removed
  // group.
  await expect(ann.page.getByRole("button", { name: "产品研发群" })).toBeVisible();
  await expect(ann.page.getByRole("button", { name: "新版本小分队" })).toHaveCount(0);
});

test("the first message in an empty chat stands there without a loading sign", async ({
  server,
  ann,
  bob,
}) => {
  const owner = server.as(ann.phoneNumber);
  const member = server.as(bob.phoneNumber);
  const group = { groupName: "值班", userIdList: [bob.userId] };
  const { chatId } = await owner.groupCreate(group);
  await openChat(bob, group.groupName);
  // Creating the group leaves a message of its own. It is deleted, and its disappearance awaited,
  // so that the chat is really empty when "hi" comes.
  const { msgList } = await member.msgPullByChat({ chatId, limit: 10n });
  await member.msgDelete({ msgIdList: msgList.map(({ msgId }) => msgId) });
  await expect(bob.page.getByText("发起群聊")).toBeHidden();
  await owner.msgSend({ chatId, ...textMsg("hi") });
  await shown(bob.page, "hi").waitFor();
  // A loading sign turns without end, so its iterations are not 1. Animations that run once, such
  // as a message's entry, may still be going.
  const turning = await bob.page.evaluate(
    () =>
      document.getAnimations().filter(({ effect }) => effect?.getTiming().iterations !== 1).length,
  );
  expect(turning).toBe(0);
});

test("who was muted for a moment can write again by themselves", async ({ server, ann, bob }) => {
  const { userId } = bob;
  const owner = server.as(ann.phoneNumber);
  const { chatId } = await owner.groupCreate({ groupName: "值班", userIdList: [userId] });
  await openChat(bob, "值班");
  const input = bob.page.getByRole("textbox");
  await expect(input).toBeVisible();

  const ban = (value: bigint) => {
    const banInfo = { isBan: true, isDuration: true, value };
    return owner.groupMemberBan({ chatId, userIdList: [userId], banInfo });
  };
  await ban(3_600_000n);
  await expect(bob.page.getByText(/^您已被禁言，持续至 \d+年\d+月\d+日 \d+:\d+$/)).toBeVisible();
  await expect(input).toBeHidden();
  // No call lifts the ban. The input can come back only because this short one runs out.
  await ban(1000n);
  await expect(input).toBeVisible();
});

test("1,000 messages come a page at a time, and what is read never moves", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await talk(server, ann, bob);
  const { length } = await chat.texts();
  // Goes on from the messages that are already there, so that the chat has 1,000 in all. With 5 at
  // the start, "6" to "1000" are said.
  await chat.say(...numbers(length + 1, 1000));
  await bob.page.waitForTimeout(1000); // a start also fetches what was said just before it
  await openChat(bob, ann.name);
  await expect(shown(bob.page, "1000")).toBeInViewport();
  const list = scroller(bob.page);

  server.interfere("msgPullByChat", { delayMs: 100 }); // the list comes to rest before
  // 1000 / 30 is 33.3, so there are 34 pages. The first comes with the opening, which leaves 33
  // pulls for older ones, one for each turn of the loop.
  const pageCount = Math.ceil(1000 / 30);
  for (let pages = 2; pages <= pageCount; pages++) {
    expect(await list.evaluate(olderAwait)).toBe(0);
    expect(olderPulls(server)).toHaveLength(pages - 1);
  }
  expect(olderPulls(server).every(({ limit }) => limit === 30n)).toBe(true);

  const [first = ""] = await chat.texts();
  await scrollTo(shown(bob.page, first), "up");
  await server.as(bob.phoneNumber).msgSend({ chatId: chat.id, ...textMsg("mine") });
  await expect(shown(bob.page, "mine")).toBeInViewport();
  // "940" is more than two pages from the end. If the loaded messages had been dropped, reaching
  // it would take another pull and the count would no longer be 33.
  await scrollTo(shown(bob.page, "940"), "up");
  expect(olderPulls(server), "there is nothing before the first one").toHaveLength(pageCount - 1);
});

/** Waits at the top for older messages. Tells how far what is there has moved when they have come. */
async function olderAwait(list: HTMLElement | SVGElement): Promise<number> {
  const frame = () => new Promise(requestAnimationFrame);
  // Further than the list goes, so it lands on the oldest row that is loaded, and that makes the
  // app ask for more.
  list.scrollTop = -list.scrollHeight;
  let row: HTMLElement | null = null;
  while (!row) {
    await frame();
    // Only some rows need be in the page, so it waits until the one with index 0 is drawn.
    row = list.querySelector("[data-index='0']");
  }
  const { top } = row.getBoundingClientRect();
  let moved = 0;
  // The same element is kept while its index changes: when 30 older messages come before it, 0
  // becomes 30. Five more frames then catch late shifts. It never ends if nothing older comes, so
  // it must be called only while there are pages left.
  for (let framesSince = 0; framesSince < 5; ) {
    await frame();
    // Keeps the largest distance of any frame, so a row that jumps away and back is noticed too.
    moved = Math.max(moved, Math.abs(row.getBoundingClientRect().top - top));
    if (row.dataset.index !== "0") framesSince++;
  }
  return moved;
}
