/*
 * Messages arrive while Ann's windows are hidden, and the tests look at which notifications the
 * app would have shown. `notificationsOf` replaces the browser's notification functions with ones
 * that keep a list in localStorage, which all windows of the context share. It has to be called
 * before the app is opened, because its script takes effect when a document loads. Taps are sent
 * as events to the app's real service worker.
 */
import { textMsg } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";
import { Phone } from "./phone";
import { talk } from "./talk";

/**
 * Entries are stored as JSON, so `data` comes back only as far as JSON can carry it.
 */
interface Shown {
  readonly title: string;
  /** How often one with its tag was shown. */
  readonly times: number;
  readonly options: {
    readonly tag: string;
    readonly body: string;
    readonly silent?: boolean;
    readonly data: unknown;
  };
}

/** The browser of the tests has no place for notifications. This stands for it and nothing else. */
async function notificationsOf({ context, page }: Phone) {
  // The function is sent to the browser as text and runs before the page's own scripts. It can use
  // nothing of this module but types, which are gone by then.
  await context.addInitScript(() => {
    if (!isSecureContext) return; // a blank page
    // All windows of the app share it, and what shows.
    Object.defineProperty(Notification, "permission", {
      get: () => localStorage.getItem("permission") ?? "default",
    });
    Notification.requestPermission = async () => {
      localStorage.setItem("permission", "granted");
      return "granted";
    };
    const shown = (): Shown[] => JSON.parse(localStorage.getItem("shown") ?? "[]");
    const show = (all: readonly Shown[]) => localStorage.setItem("shown", JSON.stringify(all));
    Object.assign(ServiceWorkerRegistration.prototype, {
      // An entry with the same tag is replaced in its place and its count goes up; a new tag goes
      // to the end. The first time, `before` is -1, so `times` is 0 + 1 and the splice at the end
      // removes nothing. The second time it is 1 + 1 = 2.
      async showNotification(title: string, options: Shown["options"]) {
        const all = shown();
        const before = all.findIndex(({ options: { tag } }) => tag === options.tag);
        const times = (all[before]?.times ?? 0) + 1;
        all.splice(before < 0 ? all.length : before, 1, { title, options, times });
        show(all);
      },
      // Without a tag it gives all that show.
      getNotifications: async ({ tag = "" } = {}) =>
        shown()
          .filter(({ options }) => !tag || options.tag === tag)
          .map(({ options }) => ({
            data: options.data,
            // The list is read again at closing time, so closing several in a row doesn't bring
            // back those already closed.
            close: () => show(shown().filter((other) => other.options.tag !== options.tag)),
          })),
    });
    Object.assign(window, { shown });
  });
  return {
    // `Object(window)` is the same window without its type, which knows nothing of `shown`.
    shown: async () => (await page.evaluate(() => Object(window).shown())) as Shown[],
    /** The system tells the service worker, which alone knows of it. */
    async tap({ options: { data } }: Shown) {
      const [worker] = context.serviceWorkers();
      // A plain event is given the two properties that a click handler uses. `data` is passed
      // along because the function runs inside the worker.
      await worker?.evaluate((data) => {
        const waitUntil = () => {};
        const notification = { data, close() {} };
        dispatchEvent(Object.assign(new Event("notificationclick"), { waitUntil, notification }));
      }, data);
    },
  };
}

test("in the background the device tells who has written where, and a tap leads there", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  const hers = server.as(cat.phoneNumber);
  const his = server.as(bob.phoneNumber);
  const notifications = await notificationsOf(ann);
  const texts = async () =>
    (await notifications.shown()).map(({ title, options }) => `${title} | ${options.body}`);
  const { chatId } = await hers.groupCreate({ groupName: "午饭", userIdList: [ann.userId] });
  const say = (...words: string[]) =>
    Promise.all(words.map((word) => hers.msgSend({ chatId, ...textMsg(word) })));
  const muted =
    (await his.groupSearch({ search: "星河科技全员群" })).resultList[0]?.chat.chatId ?? "";

  await openChat(ann, "午饭");
  await ann.setVisibility("hidden");
  // These four go out together, in no certain order. The next message is sent after them, so it is
  // surely the newest and its text the one to expect.
  await say("1", "2", "3", "4");
  await say("你好");
  await expect.poll(texts).toEqual(["午饭 | [5条]王五: 你好"]);

  // Neither her own message nor one in the muted group may show. Bob's comes last and gives the
  // poll something to wait for.
  await server.as(ann.phoneNumber).msgSend({ chatId, ...textMsg("from my other phone") });
  await his.msgSend({ chatId: muted, ...textMsg("hush") });
  await talk(server, bob, ann).then(({ say }) => say("在吗？"));
  await expect.poll(texts).toEqual(["午饭 | [5条]王五: 你好", "李四 | 在吗？"]);

  const [, fromBob] = await notifications.shown();
  if (fromBob) await notifications.tap(fromBob);
  await expect(ann.page.getByRole("heading", { name: "李四" })).toBeVisible();
  await ann.setVisibility("visible");
  // Coming back to the app clears the group's notification too, not only the one that was tapped.
  await expect.poll(texts).toEqual([]);

  const secondTab = await ann.context.newPage();
  await secondTab.goto("/");
  await secondTab.locator("[data-page='/home']").waitFor();
  // Only the first window is hidden. With the second in view, nothing may be notified.
  await ann.setVisibility("hidden");
  await say("in the other tab");
  // The message has to be there first, or an empty list would prove nothing.
  await expect(secondTab.getByRole("listitem").getByText("in the other tab")).toBeVisible();
  await expect.poll(texts).toEqual([]);
  await secondTab.close();

  // Others stay when the app is closed.
  await ann.page.goto("about:blank");
  // No window shows the app at this moment, so the tap has to be remembered until the app is
  // opened again.
  if (fromBob) await notifications.tap(fromBob);
  await ann.page.goto("/");
  await expect(ann.page.getByRole("heading", { name: "李四" })).toBeVisible();
});

test("what comes while the connection is away is told later with one sound, unless it was taken back", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  const hers = server.as(cat.phoneNumber);
  const notifications = await notificationsOf(ann);
  // The note marks those that make a sound.
  const texts = async () =>
    (await notifications.shown()).map(({ options }) => (options.silent ? "" : "♪ ") + options.body);
  const { chatId } = await hers.groupCreate({ groupName: "午饭", userIdList: [ann.userId] });
  const his = await talk(server, bob, ann);
  const say = async (word: string) => (await hers.msgSend({ chatId, ...textMsg(word) })).msgId;

  // Both windows belong to one context, so they share the stored list and could each notify of the
  // same message.
  const otherWindow = await Phone.of("ann", ann.context, server);
  for (const window of [ann, otherWindow]) {
    await openChat(window, "午饭");
    await window.setVisibility("hidden");
  }
  await server.suspend();
  await say("面条？");
  await his.say("在吗？");
  const mistake = await say("发错了");
  await server.resume();
  // Two messages of the group make one entry, with the newer text. Only one of the two entries has
  // a sound.
  await expect.poll(texts).toEqual(["♪ [2条]王五: 发错了", "在吗？"]);
  // Waits until the other window has the messages as well, as otherwise it might not have had its
  // chance to notify twice.
  await expect(otherWindow.page.getByRole("listitem").getByText("发错了")).toBeVisible();
  await hers.msgRecall({ msgIdList: [mistake] });
  // After the recall the earlier message takes over, and no note may stand before it: the
  // replacement is silent. The pattern leaves open whether a count precedes the name.
  const inAnyOrder = [expect.stringMatching(/^[^♪]*王五: 面条？/), "在吗？"];
  await expect.poll(texts).toEqual(expect.arrayContaining(inAnyOrder));
  const shown = await notifications.shown();
  const fromBob = shown.find(({ options }) => options.body === "在吗？");
  expect(fromBob?.times, "by one window, not by each").toBe(1);
});
