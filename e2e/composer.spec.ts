/*
 * Drives the message editor by keyboard, touch and clipboard, and checks both what it shows and
 * what arrives at the server. The tests open a chat first, since `chatIdIn` reads the id from the
 * request made on entering. `sentTexts` then lists the messages in the order of their requests, so
 * comparing the whole list also catches one sent twice or by mistake. Drafts are looked at from
 * several sides: another chat, a restart, a second window and a ban.
 */
import type { Page } from "@playwright/test";
import { delayMs } from "~/base/delay";
import type * as dto from "~/dto";
import type { LocalServer } from "../server";
import { textMsg } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";
import { Phone } from "./phone";

// The editor goes about the keyboards of Android in its own way.
test.use({
  userAgent:
    "Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/140.0.0.0 Mobile Safari/537.36",
});

const team = "新版本小分队"; // 李四 owns it, 张三 and 王五 are its members

const box = (page: Page) => page.getByRole("textbox", { name: "输入消息" });
const back = (page: Page) => page.getByRole("button", { name: "返回" });
const send = (page: Page) => page.getByRole("button", { name: "发送" });

/** What reached the server. */
const sentTexts = (server: LocalServer) =>
  server
    .asked("msgSend")
    .map(({ msgContent: { body } }) => (body.case === "text" ? body.value.content : body.case));

/**
 * The chat of the latest chatEnter request, so a test that moves on to another chat has to read
 * the id before it does.
 */
const chatIdIn = (server: LocalServer) => server.asked("chatEnter").at(-1)?.chatId;

const picker = (page: Page) => page.getByRole("heading", { name: "选择成员" });

/**
 * Needs the focus in the editor, as the @ typed there is what opens the picker. The names are
 * ticked in the order given, and the mentions appear in that order with one space behind the last.
 */
async function mention(page: Page, ...names: readonly string[]) {
  await page.keyboard.type("@");
  await picker(page).waitFor();
  await page.getByRole("button", { name: "多选" }).click();
  for (const name of names) await page.getByRole("checkbox", { name }).click();
  await page.getByRole("button", { name: "确定" }).click();
}

test("blanks alone aren't sent, and a double tap sends once", async ({ server, ann }) => {
  const { page } = ann;
  await openChat(ann, team);
  const text = await box(page).boundingBox();
  await page.touchscreen.tap(100, (text?.y ?? 0) - 4); // thumbs are wider than the text is high
  await expect(box(page)).toBeFocused();
  await page.keyboard.type("  \n ");
  await send(page).click();
  await page.keyboard.type("好\n的 ");
  // `force` skips the checks that Playwright makes before a click. The space at the end of the
  // text must be gone when it reaches the server.
  await send(page).dblclick({ force: true });
  await expect(box(page)).toHaveText("");
  await expect(box(page), "ready for the next one").toBeFocused();

  await page.keyboard.type("b");
  await send(page).click();
  // A message of blanks or a second 好 would stand before the "b", so one comparison covers both.
  await expect.poll(() => sentTexts(server)).toEqual(["好\n的", "b"]);
});

test("the first letter can be sent at once", async ({ server, ann }) => {
  const { page } = ann;
  await openChat(ann, team);
  await box(page).fill("a");
  await send(page).click({ trial: true }); // it has come to rest
  // Read while the button can be seen, as it hides once the editor is empty; the tap below aims at
  // this same place.
  const place = await send(page).boundingBox();
  await send(page).click();
  await expect(send(page)).toBeHidden();
  // Runs inside the page so that only one animation frame lies between the letter and the tap. A
  // click by Playwright would first wait until the button stands still, and so hide a button that
  // can't be hit yet.
  await page.evaluate(async (place) => {
    document.execCommand("insertText", false, "b");
    await new Promise(requestAnimationFrame);
    const tapped = place && document.elementFromPoint(place.x + 20, place.y + 10);
    if (tapped instanceof HTMLElement) tapped.click();
  }, place);
  await expect.poll(() => sentTexts(server)).toEqual(["a", "b"]);
});

test("people are chosen after an @ and stand in its place", async ({ server, ann, bob, cat }) => {
  const { page } = ann;
  await openChat(ann, team);
  await box(page).click();
  await mention(page, cat.name, bob.name);
  await expect(box(page)).toHaveText("@王五@李四 ");
  await send(page).click();
  await expect.poll(() => server.asked("msgSend").length).toBe(1);
  // The cast picks the text case of the body; the fields read next exist only there.
  const text = server.asked("msgSend")[0]?.msgContent.body.value as dto.MsgText;
  const ids = text.mentionUserList.map(({ userId }) => userId);
  // The names don't travel in the text: each mention is a placeholder with a user id, and
  // mentionUserList says who that is, in the same order. Here ids[0] belongs to 王五, who was ticked
  // first.
  expect(text.content).toBe(`{{mention:${ids[0]}}}{{mention:${ids[1]}}}`);
  expect(text.mentionUserList).toMatchObject([
    { userName: cat.name, isInChat: true },
    { userName: bob.name, isInChat: true },
  ]);

  // The first search of the picker fails, so that the list has to come by the button for another
  // try.
  server.interfere("chatUserMentionSearch", { fail: 500, times: 1 });
  await page.keyboard.type("@");
  await page.getByRole("button", { name: "重试" }).click();
  await page.getByRole("searchbox").fill(bob.name);
  // The first item is the heading of the group; the search leaves one person below it.
  await expect(page.getByRole("listitem")).toHaveText(["聊天内成员", /^李四/]);
  await page.getByRole("button", { name: bob.name }).click();
  await expect(box(page)).toHaveText("@李四 ");
  await send(page).click();

  // An @ behind a letter opens the picker as well. Leaving it without a choice has to keep the @
  // and put the caret behind it, or the address would come out broken.
  await page.keyboard.type("a@");
  await picker(page).waitFor();
  await back(page).click();
  await page.keyboard.type("b.cn");
  await expect(box(page), "nobody was meant").toHaveText("a@b.cn");
});

test("a draft waits in its chat, also for the next start of the app", async ({ ann, bob }) => {
  const { page } = ann;
  await openChat(ann, team);
  await box(page).click();
  await mention(page, bob.name);
  await page.keyboard.type("明天 \n");
  const draft = "@李四 明天 \n";
  await back(page).click();
  await expect(page.getByRole("button", { name: team })).toHaveAccessibleDescription(
    /\[草稿\] .+ 明天/,
  );

  await page.getByRole("button", { name: bob.name, exact: true }).click();
  // The draft belongs to the team alone, so the chat with 李四 opens with an empty editor.
  await expect(box(page)).toHaveText("");
  await back(page).click();
  await page.getByRole("button", { name: team }).click();
  await expect(box(page)).toHaveText(draft, { useInnerText: true });

  // Only the document itself is held up. Until its answer comes the browser keeps the old page, so
  // the last words are stored, or lost, under the conditions of a slow network.
  await page.route("/", async (route) => {
    await delayMs(500); // a server that isn't on the same machine
    await route.continue();
  });
  // The draft has just been restored, so the caret is put at its end; what follows must land
  // behind the line break.
  await box(page).press("Control+End");
  await page.keyboard.type("几点？");
  await page.reload();
  await page.getByRole("button", { name: team }).click();
  await expect(box(page)).toHaveText(`${draft}几点？`, { useInnerText: true });
});

test("windows of the app share their drafts, and nothing written in either gets lost", async ({
  server,
  ann,
  bob,
}) => {
  // The second window lives in the same browser context, so the two share storage and locks as
  // tabs of one browser do.
  const other = await Phone.of("ann", ann.context, server);
  const row = (name: string) => ann.page.getByRole("button", { name, exact: true });
  await openChat(ann, team);
  await openChat(other, bob.name);
  await box(ann.page).fill("到了");
  await box(other.page).fill("在楼下");

  await back(ann.page).click();
  // Written in the other window, yet the list of this one shows it without a reload.
  await expect(row(bob.name)).toHaveAccessibleDescription(/在楼下/);
  await ann.page.reload();
  await expect(row(team)).toHaveAccessibleDescription(/到了/);
  await row(bob.name).click();
  await expect(box(ann.page)).toHaveText("在楼下");
  await send(ann.page).click();
  await expect(box(other.page), "it has been sent").toHaveText("");

  // Takes the Web Lock named after the user's drafts and keeps it until `free` is called. It
  // returns a handle because a function can't be copied out of the page, only called there later.
  const storage = await ann.page.evaluateHandle(
    (name) =>
      new Promise<{ free: () => void }>((taken) => {
        // A lock is held for as long as the promise of its callback is pending. `taken` is called
        // from inside that callback, so the test goes on only once the lock is really held.
        const hold = () => new Promise<void>((free) => taken({ free }));
        void navigator.locks.request(name, hold);
      }),
    `lm.drafts.${ann.userId}`,
  );
  await box(ann.page).fill("等一下");
  await ann.setVisibility("hidden"); // stores it at once
  await box(other.page).fill("好");
  await other.setVisibility("hidden");
  // Both windows were hidden while the lock was taken. Once it is free both texts have to survive,
  // joined in the order in which the windows were hidden: 等一下, then 好.
  await storage.evaluate(({ free }) => free());
  for (const { page } of [ann, other]) {
    await expect(box(page)).toHaveText("等一下\n好", { useInnerText: true });
  }
  // Joining the drafts must not send anything; the one message is still that from the first part.
  expect(sentTexts(server)).toEqual(["在楼下"]);
});

test("the focus leaves with the keyboard", async ({ ann }) => {
  const { page } = ann;
  await openChat(ann, team);
  await box(page).click();
  // The height of the viewport plays the keyboard: at 500 it is open, back at 844 it is closed,
  // and the closing is what must take the focus away.
  await page.setViewportSize({ width: 390, height: 500 });
  await page.keyboard.type("a");
  await expect(box(page)).toBeFocused();
  await page.setViewportSize({ width: 390, height: 844 });
  await expect(box(page)).not.toBeFocused();
  await page.goBack();
  await expect(page.getByRole("navigation")).toBeVisible();
  const row = page.getByRole("button", { name: team });
  await expect(row).toBeFocused();
  await expect(row, "no ring where a finger had tapped").toHaveCSS("outline-style", "none");
});

test("a ban takes the composer away, and not what was written", async ({ server, ann, bob }) => {
  const { page } = ann;
  await openChat(ann, team);
  await box(page).fill("等一下");
  // 李四 owns the team, so the ban is made in his name, directly at the server and not through a
  // page.
  const owner = server.as(bob.phoneNumber);
  const ban = (isBan: boolean) =>
    owner.groupMemberBan({
      chatId: chatIdIn(server),
      userIdList: [ann.userId],
      banInfo: { isBan },
    });
  await ban(true);
  await expect(page.getByText("您已被永久禁言")).toBeVisible();
  await page.goBack();
  await expect(page.getByRole("navigation"), "no keyboard is left to close").toBeVisible();
  await page.getByRole("button", { name: team }).click();
  // The ban ends only after the chat was left and opened again, so the text has to outlast both
  // the missing composer and the way through the list.
  await ban(false);
  await expect(box(page)).toHaveText("等一下");
});

test("a recalled text comes back for editing with the message that it answered", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = ann;
  await openChat(ann, team);
  const chatId = chatIdIn(server);
  const me = server.as(ann.phoneNumber);
  const question = { chatId, ...textMsg("几点？") };
  const { msgId: replyMsgId } = await server.as(bob.phoneNumber).msgSend(question);

  // The first round leaves the answered message attached, the second closes it. That is why the
  // last line expects the id of the question once and then an empty one.
  for (const isClosed of [false, true]) {
    // What is sent through `server.as` doesn't count in `server.asked`: the lists at the end hold
    // only the two texts that the composer sent.
    const { msgId } = await me.msgSend({ chatId, replyMsgId, ...textMsg("三点") });
    await me.msgRecall({ msgIdList: [msgId] });
    // In the second round the recalled message of the first still has its button, so the last one
    // is meant.
    await page.getByRole("button", { name: "重新编辑" }).last().click();
    await expect(box(page)).toBeFocused();
    // The caret has to stand behind the restored 三点, so that the typed 半 makes it 三点半.
    await page.keyboard.type("半");
    const close = page.getByRole("button", { name: "关闭" });
    await expect(close).toBeVisible();
    if (isClosed) await close.click();
    await send(page).click();
    await expect(close).toBeHidden();
  }
  await expect.poll(() => sentTexts(server)).toEqual(["三点半", "三点半"]);
  expect(server.asked("msgSend").map((msg) => msg.replyMsgId)).toEqual([replyMsgId, ""]);
});

test("in a long text the line that is being written stays in view", async ({ server, ann }) => {
  const { page } = ann;
  await openChat(ann, team);
  // The pixels of text below the visible part. With 300 of content, 120 in view and 180 scrolled
  // away it is 300 - 120 - 180 = 0, the very end; less than 10 leaves room for padding and
  // rounding.
  const hiddenBelow = () =>
    box(page)
      .locator("..")
      .evaluate((text) => text.scrollHeight - text.clientHeight - text.scrollTop);
  await box(page).click();
  await page.keyboard.insertText("a\n".repeat(12)); // from the clipboard of the keyboard itself
  await expect.poll(hiddenBelow).toBeLessThan(10);

  const me = server.as(ann.phoneNumber);
  const long = { chatId: chatIdIn(server), ...textMsg("b\n".repeat(12)) };
  const { msgId } = await me.msgSend(long);
  await me.msgRecall({ msgIdList: [msgId] });
  // The second tap of the two must not add the text again; the pattern below allows exactly twelve
  // lines of each letter.
  await page.getByRole("button", { name: "重新编辑" }).dblclick();
  await expect(box(page), "once, below what was there").toHaveText(/^(a\s*){12}(b\s*){12}$/);
  await expect.poll(hiddenBelow).toBeLessThan(10);
});

test("Enter begins a line, and sends where there is a mouse", async ({ server, ann, browser }) => {
  // A context of its own without touch, signed in to the same account, so the two devices differ
  // in how they are operated and not in who writes.
  const desk = await browser.newContext({ isMobile: false, hasTouch: false });
  const annAtWork = await Phone.of("ann", desk, server);
  for (const phone of [ann, annAtWork]) {
    await openChat(phone, team);
    await box(phone.page).click();
    await phone.page.keyboard.type("a\nb");
  }
  await expect(box(ann.page)).toHaveText("a\nb", { useInnerText: true });
  // Here Enter has sent the "a" and emptied the editor, so only the "b" is left; on the phone both
  // letters still stand there unsent.
  await expect(box(annAtWork.page)).toHaveText("b", { useInnerText: true });
  await expect.poll(() => sentTexts(server)).toEqual(["a"]);
  await desk.close();
});

test("a composition beside a mention, and what is deleted one by one", async ({ ann, bob }) => {
  const { page } = ann;
  await openChat(ann, team);
  await box(page).click();
  await mention(page, bob.name);
  await page.keyboard.press("Backspace"); // the space behind the name
  // Compositions can't be typed with Playwright's keyboard, so they go through the DevTools
  // protocol. Each one replaces the one before, and insertText ends the last: "nih" becomes 你好
  // right behind the mention.
  const keyboard = await page.context().newCDPSession(page);
  for (const text of ["n", "ni", "nih"]) {
    const { length } = text;
    await keyboard.send("Input.imeSetComposition", {
      text,
      selectionStart: length,
      selectionEnd: length,
    });
  }
  await keyboard.send("Input.insertText", { text: "你好" });
  await expect(box(page)).toHaveText("@李四你好");

  await keyboard.send("Input.insertText", { text: "👨‍👩‍👧👍🏽" });
  // Each press takes one character as people see it. The family is several code points held
  // together by joiners, the thumb carries a skin tone, and the mention goes as a whole, so five
  // presses empty the editor.
  for (const rest of ["@李四你好👨‍👩‍👧", "@李四你好", "@李四你", "@李四", ""]) {
    await page.keyboard.press("Backspace");
    await expect(box(page)).toHaveText(rest);
  }
});

test("a message goes to the chat in which it was written, however late", async ({
  server,
  ann,
  bob,
}) => {
  const { page } = ann;
  // Half a second for each sending is enough to leave the team and open the other chat while the
  // first message is still on its way.
  server.interfere("msgSend", { delayMs: 500 });
  await openChat(ann, team);
  const teamId = chatIdIn(server);
  await box(page).fill("to the team");
  await send(page).click();
  await back(page).click();
  await page.getByRole("button", { name: bob.name, exact: true }).click();
  await box(page).fill("to Bob");
  await expect(page.getByRole("listitem").getByText("to the team")).toBeHidden();
  await send(page).click();
  await expect.poll(() => sentTexts(server)).toEqual(["to the team", "to Bob"]);
  // By now chatIdIn gives the chat with 李四, the last one entered, which is why the id of the team
  // was kept above.
  expect(server.asked("msgSend").map(({ chatId }) => chatId)).toEqual([teamId, chatIdIn(server)]);
});

test("while two people talk, one sees that the other is typing", async ({ server, ann, bob }) => {
  const typing = bob.page.getByText("对方正在输入");
  const told = () => server.asked("msgTypingSend").map(({ isTyping }) => isTyping);
  await openChat(bob, ann.name);
  await openChat(ann, bob.name);
  await box(ann.page).click();
  await ann.page.keyboard.type("在吗"); // the first word after a long time
  await send(ann.page).click();
  await bob.page.getByRole("listitem").getByText("在吗").waitFor();
  expect(told()).toEqual([]);

  // The note is there only for a while, so the waiting for it begins together with the typing and
  // not after it.
  await Promise.all([expect(typing).toBeVisible(), ann.page.keyboard.type("有件事")]);
  await send(ann.page).click();
  // Three characters make one report that typing began, and the sending makes one that it ended.
  await expect.poll(told).toEqual([true, false]);
  await expect(typing).toBeHidden({ timeout: 3000 }); // by itself it would stay longer
});

test("only the plain text of what is pasted arrives", async ({ ann }) => {
  const { page } = ann;
  await page.context().grantPermissions(["clipboard-read", "clipboard-write"]);
  await openChat(ann, team);
  // Offers the same copy as HTML and as plain text. The HTML has bold type, an image and something
  // that looks like a mention, none of which may get into the editor.
  await page.evaluate(() => {
    const blob = (type: string, text: string) => new Blob([text], { type });
    const html = "<b>a</b><p><img src=x alt=b></p><span data-mention>@c</span>";
    const item = {
      "text/html": blob("text/html", html),
      "text/plain": blob("text/plain", "a\n b"),
    };
    return navigator.clipboard.write([new ClipboardItem(item)]);
  });
  await box(page).click();
  await page.keyboard.press("ControlOrMeta+v");
  await expect(box(page)).toHaveText("a\n b", { useInnerText: true });
  // Not a single element may be left in the editor, not even one that can't be seen.
  await expect(box(page).locator("*")).toHaveCount(0);

  await page.keyboard.insertText("\n\nc"); // from the clipboard of the keyboard itself
  await expect(box(page)).toHaveText("a\n b\n\nc", { useInnerText: true });
});
