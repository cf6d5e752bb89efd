/*
 * These stories cover the emoji panel of a chat: typing with it, the order it shows, fetching its
 * pictures early, and its turns with the keyboard. Sent texts are checked in the server's record,
 * with emoji ids turned back into names. The keyboard is played by shrinking the viewport, while a
 * watcher in the page notes each place where the newest message is painted.
 */
import type { Page } from "@playwright/test";
import type { LocalServer } from "../server";
import { expect, test } from "./fixtures";
import { button } from "./on_screen";
import { openApp } from "./open_app";
import { openChat } from "./open_chat";
import { Phone, phoneDevice } from "./phone";
import { numbers, talk } from "./talk";

const box = (page: Page) => page.getByRole("textbox", { name: "输入消息" });

/** The emoji that stand on top, in their order. */
const firstEmoji = async (page: Page, count: number) => {
  // Takes the first list item that holds 微笑, as the same emoji can stand in more than one group,
  // and reads its labels in page order.
  const names = await page
    .getByRole("listitem")
    .filter({ has: button(page, "微笑") })
    .first()
    .getByRole("button")
    .evaluateAll((buttons) => buttons.map((each) => each.getAttribute("aria-label")));
  return names.slice(0, count);
};

/** What was sent, with the names of the emoji. */
async function sentTexts(server: LocalServer, phone: Phone) {
  const { emojiList } = await server.as(phone.phoneNumber).emojiInitListGet({});
  const names = new Map(emojiList.map(({ emojiId, emojiName }) => [emojiId, emojiName]));
  // An emoji travels as its id in a marker, so one named 酷 comes out here as [酷]. A message that
  // is no text becomes an empty string.
  return server.asked("msgSend").map(({ msgContent: { body } }) => {
    const text = body.case === "text" ? body.value.content : "";
    return text.replace(/\{\{emoji:(\w+)\}\}/g, (_, id) => `[${names.get(id)}]`);
  });
}

test("emoji stand in the text like typed characters, and those used last come first", async ({
  server,
  ann,
  bob,
  browser,
}) => {
  const { page } = ann;
  // Cutting and pasting below go through the real clipboard, which needs these permissions.
  await page.context().grantPermissions(["clipboard-read", "clipboard-write"]);
  await openChat(ann, bob.name);
  await button(page, "表情").tap();
  await expect(button(page, "删除")).toBeDisabled();
  await button(page, "酷").tap();
  await page.keyboard.type("ab");
  // The caret now stands between a and b, so the emoji tapped next must land there and not at the
  // end.
  await page.keyboard.press("ArrowLeft");
  for (const name of ["爱心", "微笑", "微笑"]) await button(page, name).tap();
  // Of the two 微笑 just typed this removes one, as a single character, leaving 酷, a, 爱心, 微笑, b.
  await button(page, "删除").tap();
  // Taps on the panel must leave the focus in the text, or the key presses that follow would go
  // elsewhere.
  await expect(box(page)).toBeFocused();
  await page.keyboard.press("ControlOrMeta+a");
  await page.keyboard.press("ControlOrMeta+x");
  await expect(button(page, "删除")).toBeDisabled();
  // Cut once and pasted twice, the text is sent doubled. The 太阳 put in front is undone again
  // before sending.
  await page.keyboard.press("ControlOrMeta+v");
  await page.keyboard.press("ControlOrMeta+v");
  await page.keyboard.press("Home");
  await button(page, "太阳").tap();
  await page.keyboard.press("ControlOrMeta+z");
  await button(page, "发送").tap();
  const text = "[酷]a[爱心][微笑]b";
  await expect.poll(() => sentTexts(server, ann)).toEqual([text + text]);

  // Latest first, and each emoji once although 微笑 was tapped twice. 太阳 leads even though its
  // insertion was undone.
  const usedLast = ["太阳", "微笑", "爱心", "酷"];
  await page.goBack();
  await button(page, "表情").tap();
  await expect.poll(() => firstEmoji(page, 4)).toEqual(usedLast);
  // 酷 now stands both among those used last and in the full list, hence the first.
  await button(page, "酷").first().tap();
  expect(await firstEmoji(page, 4), "they stay under the finger").toEqual(usedLast);

  const context = await browser.newContext(phoneDevice);
  // A fresh browser context shares no storage with the first phone, so the new order, with 酷 in
  // front, must come from the server.
  const otherPhone = await Phone.of("ann", context, server);
  await openChat(otherPhone, bob.name);
  await button(otherPhone.page, "表情").tap();
  await expect.poll(() => firstEmoji(otherPhone.page, 4)).toEqual(["酷", "太阳", "微笑", "爱心"]);
  await context.close();
});

test("the emoji are there before their panel opens", async ({ server, ann }) => {
  await openApp(ann);
  const { emojiList } = await server.as(ann.phoneNumber).emojiInitListGet({});
  const isFetched = ({ emojiImage }: (typeof emojiList)[number]) =>
    server.files.requests.some(({ path }) => path.includes(emojiImage.image.uri));
  // The panel is never opened here, so every picture must have been requested just by starting the
  // app.
  await expect.poll(() => emojiList.every(isFetched)).toBe(true);
});

test("the panel and the keyboard take turns, and no message moves", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await talk(server, ann, bob);
  await chat.say(...numbers(1, 20));
  const { page } = bob;
  await openChat(bob, ann.name);
  const newest = page.getByRole("listitem").getByText("20", { exact: true });
  // The keyboard takes 344 of the 844 pixels in height.
  const keyboard = (isThere: boolean) =>
    page.setViewportSize({ width: 390, height: isThere ? 500 : 844 });

  await box(page).tap();
  await keyboard(true);
  await expect(newest).toBeInViewport({ ratio: 1 });
  // The handle keeps the set alive in the page, where it goes on filling while the test acts.
  const moves = await page.evaluateHandle(placesOf, "20");
  // Its place is kept for 600 ms, in which a phone's keyboard comes but maybe not that of a test.
  const hurryAgain = await page.evaluateHandle(() => {
    const start = globalThis.setTimeout;
    // Only timers of exactly 600 ms are stretched, to 20 seconds; all others keep their time.
    const patient = (run: TimerHandler, ms?: number) => start(run, ms === 600 ? 20_000 : ms);
    Object.assign(globalThis, { setTimeout: patient });
    return () => Object.assign(globalThis, { setTimeout: start });
  });
  await button(page, "表情").tap();
  await keyboard(false);
  await expect(button(page, "气球")).toBeInViewport({ ratio: 1 });
  await button(page, "键盘").tap();
  await keyboard(true);
  await expect(button(page, "气球")).toBeHidden();
  await button(page, "表情").tap();
  await keyboard(false);
  await button(page, "酷").tap();
  await box(page).tap();
  await keyboard(true);
  await expect(button(page, "气球")).toBeHidden();
  // One entry means that the message was painted at the same height through all the changes.
  expect(await moves.evaluate((places) => [...places])).toHaveLength(1);
  await hurryAgain.evaluate((hurry) => void hurry());

  await button(page, "表情").tap();
  await keyboard(false);
  await page.goBack();
  await expect(button(page, "气球")).toBeHidden();
  await expect(newest).toBeInViewport({ ratio: 1 });

  await newest.evaluate((row) =>
    row.closest("ol")?.parentElement?.parentElement?.scrollBy(0, -400),
  );
  await expect(newest).not.toBeInViewport();
  await button(page, "表情").tap();
  await expect(newest, "one is going to answer").toBeInViewport({ ratio: 1 });
  // The first step back closes just the panel, the next one leaves the chat.
  await page.goBack();
  await expect(button(page, "气球")).toBeHidden();
  await page.goBack();
  await expect(page.getByRole("navigation")).toBeVisible();
});

/** Every place in which a message is painted from now on. */
function placesOf(text: string): Set<number> {
  // Runs inside the page, so it can use nothing from this module. It looks again before every
  // frame, for as long as the page lives, and rounds to whole pixels so that fractions do not
  // count as moves.
  const places = new Set<number>();
  const look = () => {
    const rows = [...document.querySelectorAll("[data-page='/chat'] li")];
    const row = rows.find(({ textContent }) => textContent.includes(text));
    if (row) places.add(Math.round(row.getBoundingClientRect().top));
    requestAnimationFrame(look);
  };
  look();
  return places;
}
