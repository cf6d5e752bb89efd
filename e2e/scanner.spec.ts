/*
 * Lets Bob's phone scan a group's code from Ann's through a fake camera. Screenshots of Ann's page
 * become the film that the browser plays as its camera, so the film must be written before Bob
 * opens the scanner. On the way the first code readers fail to load, a request is cut off and the
 * server answers late, and Bob still has to join.
 */
import { rm, writeFile } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { findChromium } from "../scripts/chromium.mjs";
import { expect, test } from "./fixtures";
import { openApp } from "./open_app";
import { openChat } from "./open_chat";
import { reads } from "./toasts";

/** What the camera sees: a film of pictures, read as the camera opens. */
const film = join(tmpdir(), `e2e-film-${process.pid}.mjpeg`);

test.use({
  permissions: ["camera"],
  launchOptions: {
    executablePath: findChromium(),
    args: [
      "--use-fake-device-for-media-stream",
      "--use-fake-ui-for-media-stream",
      `--use-file-for-fake-video-capture=${film}`,
    ],
  },
});

// With force, a film that was never written is no error.
test.afterAll(() => rm(film, { force: true }));

test("a group's code on one phone, held before another, leads into the group", async ({
  server,
  ann,
  bob,
}) => {
  await server.as(ann.phoneNumber).groupCreate({ groupName: "午饭" });
  await openChat(ann, "午饭");
  // The film is Motion JPEG, which is simply one JPEG after another.
  const photograph = () => ann.page.screenshot({ type: "jpeg", scale: "css" });
  // Taken before the code is opened, so these frames have nothing to read.
  const blur = await photograph();
  await ann.page.getByRole("button", { name: "聊天设置" }).click();
  await ann.page.getByRole("button", { name: "群二维码名片" }).click();
  const code = ann.page.getByRole("img", { name: /扫一扫二维码/ });
  await expect(code).toBeVisible();
  // The hand that holds it shakes, and the server takes its time.
  const frames = [await photograph(), blur].flatMap((picture) => Array(10).fill(picture));
  await writeFile(film, Buffer.concat(frames));
  // The film goes on showing the code during these four seconds, yet the group may be asked for
  // only once, as is checked below.
  server.interfere("groupGetByJoinSession", { answerDelayMs: 4000 });

  // The network comes back just now: the first threads that read codes find no script.
  await bob.context.addInitScript(() => {
    const { Worker } = globalThis;
    let begun = 0;
    globalThis.Worker = class extends Worker {
      constructor(url: string | URL, options?: WorkerOptions) {
        // Only workers named "codes" are counted: the first and second get an address without a
        // script, the third gets the real one.
        super(options?.name === "codes" && ++begun < 3 ? "/missing.js" : url, options);
      }
    };
  });
  await openApp(bob);
  // Set after the app has opened, so that its loading isn't what gets cut off.
  await bob.page.route("**/app/**", (route) => route.abort(), { times: 1 }); // no network at first
  await bob.page.getByRole("button", { name: "新建" }).click();
  await bob.page.getByText("扫一扫").click();
  await reads(bob.page, /连接已断开/);
  // The 1 in the heading is Ann alone, as Bob hasn't joined yet.
  await expect(bob.page.getByRole("heading", { name: "午饭 (1)" })).toBeVisible();
  expect(server.asked("groupGetByJoinSession")).toHaveLength(1);
  await bob.page.getByRole("button", { name: "加入群聊" }).click();
  await bob.page.getByRole("button", { name: "确定" }).click();
  await expect(bob.page.getByRole("textbox")).toBeVisible();
  await expect(bob.page.locator("[data-page='/home/message/qrCodeScanner']")).toHaveCount(0);
});
