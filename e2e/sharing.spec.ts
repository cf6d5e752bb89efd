/*
 * Plays the system's part when another app shares text or files, and follows them into a chat or a
 * newly opened page. The share is a form posted to the app's own address with ?share, for which a
 * service worker has to be active first. So the test waits for that worker before it shares
 * anything, and afterwards checks that ordinary pages are not controlled by it.
 */
import { readFile } from "node:fs/promises";
import * as dto from "~/dto";
import { expect, test } from "./fixtures";
import { openApp } from "./open_app";
import type { Phone } from "./phone";
import { talk } from "./talk";
import { reads } from "./toasts";

/** What the system does when another app shares something with an installed one. */
async function share(
  { page }: Phone,
  { text = "", files = [] as { name: string; mimeType: string; buffer: Buffer }[] },
): Promise<void> {
  // Read before the page turns to about:blank, which has no such origin to post to.
  const { origin } = new URL(page.url());
  await page.goto("about:blank");
  await page.setContent(`
    <form method="post" action="${origin}/?share" enctype="multipart/form-data">
      <textarea name="text"></textarea><button>Share</button>
      ${files.length > 0 ? "<input type='file' name='files' multiple />" : ""}
    </form>`);
  await page.locator("textarea").fill(text);
  if (files.length > 0) await page.locator("input").setInputFiles(files);
  await page.locator("button").click();
}

test("what another app shares goes to a chosen chat", async ({ server, ann, bob }) => {
  const { page } = ann;
  const { id: chatId, texts } = await talk(server, ann, bob);
  const tap = (name: string) => page.getByRole("button", { name }).click();
  const selector = page.locator("[data-page='/common/chat_selector']");
  const choose = (name: string) => selector.getByRole("button", { name }).click();
  // An earlier version of the app had its service worker hear of all calls.
  await ann.lab(async () => {
    // Without a scope a worker covers the folder of its script, here the whole origin. The app has
    // to get rid of this, or the controller found below would not be null.
    await navigator.serviceWorker.register("/service_worker.js");
    await navigator.serviceWorker.ready;
  });
  await openApp(ann);
  const workerState = () =>
    page.evaluate(async () => {
      // Asks for the registration that covers the address of a share. Posting before it is
      // activated could send the form to the server instead.
      const registration = await navigator.serviceWorker.getRegistration("./?share");
      return registration?.active?.state;
    });
  await expect.poll(workerState).toBe("activated");

  await share(ann, { text: "周会改到三点 {{mention:all}}" });
  await choose(bob.name);
  await expect(page.getByRole("dialog")).toContainText("周会改到三点");
  await tap("发送");
  await reads(page, "发送成功");
  // A word joiner now parts the two braces, so what came in as plain text doesn't become a mention
  // of everyone.
  expect((await texts()).at(-1)).toBe("周会改到三点 {\u2060{mention:all}}");
  await page.reload();
  await expect(page.getByRole("button", { name: "李四", exact: true })).toBeVisible();
  await expect(selector, "it comes only once").toBeHidden();
  const controller = await page.evaluate(() => navigator.serviceWorker.controller);
  expect(controller, "calls to the server don't pass through it").toBeNull();

  // A web address opens by itself, once she has agreed.
  await share(ann, { text: `${server.url}/contact` });
  await expect(page.getByRole("dialog")).toContainText("/contact");
  // Listening starts before the tap, as the new page could otherwise open unnoticed. It is awaited
  // only afterwards.
  const opened = ann.context.waitForEvent("page");
  await tap("确定");
  await expect((await opened).getByRole("heading")).toHaveText("联系我们");

  const picture = {
    name: "a.png",
    mimeType: "image/png",
    buffer: await readFile("public/logo.png"),
  };
  // The name and type say picture, the content doesn't. It has to arrive as a file instead of
  // holding up the others.
  const broken = { name: "b.png", mimeType: "image/png", buffer: Buffer.from("no picture") };
  const report = { name: "c.pdf", mimeType: "application/pdf", buffer: Buffer.from("%PDF") };
  await share(ann, { files: [picture, broken, report] });
  await choose(bob.name);
  await page.getByPlaceholder("留言").fill("三份附件");
  await tap("发送");
  await expect(selector).toBeHidden();
  await expect.poll(async () => (await texts()).at(-1)).toBe("三份附件");
  // Four are enough for the three attachments and the note that follows them.
  const latest = { chatId, direction: dto.PullDirection.LATEST, limit: 4n };
  const { msgList } = await server.as(ann.phoneNumber).msgPullByChat(latest);
  const kinds = msgList.map(({ msgContent }) => msgContent.body.case);
  // The pull lists the newest first, hence the reversal into the order of sending.
  expect(kinds.reverse()).toEqual(["image", "file", "file", "text"]);
});
