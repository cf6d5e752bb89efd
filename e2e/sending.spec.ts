/*
 * Follows messages that are slow, fail or are deleted on their way, through restarts of the app, a
 * second tab and a change of member. `server.interfere` makes a kind of request fail or go
 * unanswered, and an empty object lifts that again. The tests then compare what the page offers to
 * send again, what the server was asked and holds, and which files lie in the browser's folder
 * `unsent`, where copies wait for their upload. A restart is a new `page.goto`, which clears the
 * page's memory but not its storage.
 */
import { rm, writeFile } from "node:fs/promises";
import type { Page } from "@playwright/test";
import { chooseFiles } from "./choose_files";
import { expect, test } from "./fixtures";
import { begin } from "./member";
import { openApp } from "./open_app";
import { openChat } from "./open_chat";
import { Phone } from "./phone";
import { PrivateChat } from "./private_chat";
import { signedInBefore } from "./signed_in_before";
import { reads } from "./toasts";

test("only a message that takes longer than a second shows that it is being sent", async ({
  server,
  ann,
  bob,
}) => {
  const { clock } = ann.page;
  await clock.install();
  const chat = await PrivateChat.of(server, ann, bob);
  const mark = () =>
    ann.lab(({ dto, store }, chatId) => {
      const state = store.currentState();
      const { msgStatus } = store.chatLatestMsg(state, store.getChat(state, chatId))?.msgBase ?? {};
      return dto.MsgStatus[msgStatus ?? 0];
    }, chat.id);
  const shows = (text: string) =>
    expect.poll(async () => (await chat.shown()).list.at(-1)).toBe(text);
  // From here the page's time moves only through `runFor`. The minute on top makes sure that the
  // moment lies ahead of the page's clock, which can't be paused in its past.
  await clock.pauseAt(Date.now() + 60_000);

  server.setSilent(true);
  const quick = chat.say("quick");
  await shows("quick");
  await clock.runFor(900);
  expect(await mark()).toBe("VISIBLE");
  server.setSilent(false);
  await quick;
  // Together with the 900 ms this is well past the second. A timer that the answer hadn't called
  // off would now mark a message that has long been sent.
  await clock.runFor(1000);
  expect(await mark()).toBe("VISIBLE");

  server.setSilent(true);
  const slow = chat.say("slow");
  await shows("slow");
  // The limit is tried from both sides: no mark after 999 ms, a mark at 1000.
  await clock.runFor(999);
  expect(await mark()).toBe("VISIBLE");
  await clock.runFor(1);
  expect(await mark()).toBe("SENDING");
  server.setSilent(false);
  await slow;
  await expect.poll(mark).toBe("VISIBLE");
});

test("what a deleted message was to bring goes up no further", async ({ server, ann, bob }) => {
  const chat = await PrivateChat.of(server, ann, bob);
  // A minute is longer than the test should take, so the uploads are still under way when their
  // messages are deleted.
  server.files.interfere = () => ({ delayMs: 60_000 });
  await ann.lab(async ({ actions, dto, member, store, transfer }, chatId) => {
    const { UiMsgUploadType } = store;
    const file = new File(["?"], "notes.txt");
    const cover = await transfer.imageCompress(await transfer.paint(2000, 1000));
    const photo = await transfer.imageCompress(await transfer.paint(1000, 2000), {
      needOrigin: true,
    });
    if (!cover || !photo) throw new Error("a picture can't be prepared");
    const video = { file, width: 2000, height: 1000, duration: 1, cover };

    // In the same order as the message types below, since the two are matched by index.
    const uploads = [
      { uploadType: UiMsgUploadType.FILE, file },
      { uploadType: UiMsgUploadType.IMAGE, compressionImage: photo },
      { uploadType: UiMsgUploadType.VIDEO, compressionVideo: video },
    ];
    const { FILE, IMAGE, VIDEO } = dto.MsgType;
    for (const [index, msgType] of [FILE, IMAGE, VIDEO].entries()) {
      const uploadList = [new store.UiMsgUpload(uploads[index] ?? {})];
      const msgContent = dto.emptyOf(dto.MsgContentSchema);
      // Not awaited yet, as it stays open while the upload runs. The `await sent` after the
      // deletion shows that deleting ends it.
      const sent = store.perform(
        new actions.MsgSendAction({ target: chatId, msgType, msgContent, uploadList }),
      );
      const msgId = store.getChat(store.currentState(), chatId)?.msgList?.last()?.msgId ?? "";
      const upload = () => store.getMsg(store.currentState(), msgId)?.uploadList?.[0];
      // Before there is a controller nothing can be cancelled, and a deletion that early would
      // miss what is tested.
      await member.until(() => upload()?.uploadController !== undefined);
      await store.perform(new actions.MsgDeleteAction({ chatId, msgIds: [msgId] }));
      await sent;
      if (!upload()?.progress?.isCancel) throw new Error("it goes on");
    }
  }, chat.id);
  await chat.say("something else");
  expect(server.asked("fileUploadConfirm")).toEqual([]);
  expect(await chat.held()).toEqual(["something else"]);
});

test("what couldn't be sent waits for the next start of the app, for me alone", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  await signedInBefore(ann);
  server.interfere("msgSend", { fail: 500 });
  const withCat = await PrivateChat.of(server, ann, cat);
  await fail(ann, withCat, "开会吗");
  const withBob = await PrivateChat.of(server, ann, bob);
  const msgId = await fail(ann, withBob, "算了");
  // A failed message that was deleted must not return at the next start: two are offered there,
  // not three.
  await ann.lab(
    ({ actions, store }, { chatId, msgId }) => {
      store.emit(new actions.MsgDeleteAction({ chatId, msgIds: [msgId] }));
    },
    { chatId: withBob.id, msgId },
  );
  await fail(ann, withBob, "到了");
  await fail(ann, withBob, "在楼下");

  const { page } = ann;
  const resend = page.getByRole("button", { name: "重新发送" });
  server.interfere("msgSend", {});
  await page.goto("/");
  await page.getByRole("button", { name: bob.name, exact: true }).click();
  await expect(resend).toHaveCount(2);
  // The count is checked between the taps. That keeps the order in which the server gets the
  // messages, and leaves the single button that the next `click` needs.
  await resend.first().click();
  await expect(resend).toHaveCount(1);
  await resend.click();
  await expect(resend).toHaveCount(0);
  await expect.poll(() => withBob.held()).toEqual(["到了", "在楼下"]);

  // Cat signs in on Ann's phone, where Ann's unsent message to her is still stored.
  await begin(ann, cat);
  expect((await withCat.shown()).list, "on the same phone").not.toContain("开会吗");

  await openApp(ann);
  await page.getByRole("button", { name: cat.name, exact: true }).click();
  await resend.click();
  await expect.poll(() => withCat.held()).toEqual(["开会吗"]);
  await expect(resend).toHaveCount(0);
});

test("photos, videos and files that wait for the network outlive the app", async ({
  server,
  ann,
  bob,
}) => {
  await signedInBefore(ann);
  const chat = await PrivateChat.of(server, ann, bob);
  // Left unanswered, so that the uploads neither finish nor fail while the copies are made.
  server.interfere("fileUploadPrepare", { lose: true });
  await ann.lab(async ({ actions, store, transfer }, chatId) => {
    const media = [await transfer.paint(2000, 1000), await transfer.film(320, 180)];
    store.emit(new actions.MediaMsgsSendAction({ chatId, files: media, needOrigin: true }));
    // Each name is repeated 100,000 times, so "notes" makes the 500,000 bytes checked at the end.
    const files = ["notes", "deleted"].map((name) => new File([name.repeat(1e5)], `${name}.txt`));
    store.emit(new actions.FileMsgsSendAction({ chatId, files }));
  }, chat.id);
  // A photo with its two copies, a video with the two of its cover, and two files.
  await expect.poll(() => copyCount(ann)).toBe(3 + 3 + 2);
  await ann.lab(async ({ actions, store }, chatId) => {
    const { msgList } = store.getChat(store.currentState(), chatId) ?? {};
    const isMeant = (msgId: string) =>
      store.getMsg(store.currentState(), msgId)?.uploadList?.[0]?.file?.name === "deleted.txt";
    const msgIds = msgList?.toArray().flatMap(({ msgId }) => (isMeant(msgId) ? msgId : []));
    await store.perform(new actions.MsgDeleteAction({ chatId, msgIds: msgIds ?? [] }));
  }, chat.id);
  await expect.poll(() => copyCount(ann)).toBe(3 + 3 + 1);

  const { page } = ann;
  const resend = page.getByRole("button", { name: "重新发送" });
  const open = async () => {
    await page.goto("/");
    await page.getByRole("button", { name: bob.name, exact: true }).click();
  };
  await open();
  await expect(resend).toHaveCount(3);
  // Now the files go up but the messages still fail, which leaves messages whose upload is done.
  server.interfere("fileUploadPrepare", {});
  server.interfere("msgSend", { fail: 500 });
  for (let count = 0; count < 3; count++) await resend.first().click();
  await expect.poll(() => server.asked("msgSend").length).toBe(3);
  // Noted to show at the end that sending again didn't upload anything again.
  const upCount = server.asked("fileUploadPrepare").length;

  await open();
  await expect(resend).toHaveCount(3);
  expect(await copyCount(ann), "what is up needs only sending").toBe(0);
  server.interfere("msgSend", {});
  // Waits for 3, 2 and then 1 before tapping, so that each tap falls on a message that is still
  // waiting.
  for (let count = 3; count > 0; count--) {
    await expect(resend).toHaveCount(count);
    await resend.first().click();
  }
  await expect(resend).toHaveCount(0);
  expect(server.asked("fileUploadPrepare")).toHaveLength(upCount);
  // The three refused requests come first in the list, so the last three are taken. The photo is
  // sent 1024 wide with its original width of 2000 beside it, the video at its own 320.
  const bodies = server.asked("msgSend").slice(-3);
  expect(bodies.map(({ msgContent }) => msgContent.body)).toMatchObject([
    { case: "file", value: { file: { filename: "notes.txt", size: 500_000n } } },
    { case: "image", value: { image: { imageWidth: 1024n, imageOriginWidth: 2000n } } },
    { case: "video", value: { video: { videoWidth: 320n, videoPreview: { imageWidth: 320n } } } },
  ]);
});

test("what one tab is sending hasn't failed in another, and outlives both", async ({
  server,
  ann,
  bob,
}) => {
  await signedInBefore(ann);
  const chat = await PrivateChat.of(server, ann, bob);
  server.interfere("fileUploadPrepare", { lose: true });
  await ann.lab(({ actions, store }, chatId) => {
    const files = [new File(["?"], "notes.txt")];
    store.emit(new actions.FileMsgsSendAction({ chatId, files }));
  }, chat.id);
  await expect.poll(() => copyCount(ann)).toBe(1);

  const openIn = async (page: Page) => {
    await page.goto("/");
    await page.getByRole("button", { name: bob.name, exact: true }).click();
  };
  const resendIn = (page: Page) => page.getByRole("button", { name: "重新发送" });
  // A tab in the same context shares the storage with the first, where the upload still hangs.
  const other = await ann.context.newPage();
  await openIn(other);
  server.interfere("msgSend", { fail: 500 });
  await other.getByRole("textbox").fill("在楼下");
  await other.getByRole("button", { name: "发送", exact: true }).click();
  // One and not two: the first tab is still sending the file, so it must not be offered here.
  await expect(resendIn(other)).toHaveCount(1);
  await other.close();
  expect(await copyCount(ann)).toBe(1);

  // Loading the first tab anew ends its sending. The file now counts as failed too and joins the
  // text from the other tab.
  await openIn(ann.page);
  await expect(resendIn(ann.page)).toHaveCount(2);
  server.interfere("fileUploadPrepare", {});
  server.interfere("msgSend", {});
  await resendIn(ann.page).first().click();
  await expect(resendIn(ann.page)).toHaveCount(1);
  await resendIn(ann.page).click();
  await expect(resendIn(ann.page)).toHaveCount(0);
});

test("a file for whose copy there was no room says that it is gone", async ({
  server,
  ann,
  bob,
}) => {
  // Makes the browser report next to no room, so that the app keeps no copies. It has to be in
  // place before the app loads.
  await ann.prepare("navigator.storage.estimate = async () => ({ quota: 1, usage: 0 });");
  await signedInBefore(ann);
  const chat = await PrivateChat.of(server, ann, bob);
  server.interfere("fileUploadPrepare", { lose: true });
  await ann.lab(async ({ actions, store, transfer }, chatId) => {
    const files = [await transfer.paint(300, 200)];
    store.emit(new actions.MediaMsgsSendAction({ chatId, files, needOrigin: false }));
    store.emit(new actions.FileMsgsSendAction({ chatId, files: [new File(["?"], "notes.txt")] }));
    // The expected result is that nothing happens, which can't be polled for: the count would be
    // zero at once in any case. The wait gives the app the time in which it could have made a
    // copy.
    await new Promise((done) => setTimeout(done, 1500));
  }, chat.id);
  expect(await copyCount(ann)).toBe(0);

  const { page } = ann;
  await page.goto("/");
  await page.getByRole("button", { name: bob.name, exact: true }).click();
  const resend = page.getByRole("button", { name: "重新发送" });
  await expect(resend).toHaveCount(2);
  await resend.first().click();
  await reads(page, "文件已不在此设备上，请重新选择");
  await expect(resend).toHaveCount(2);
  await page.getByRole("button", { name: "[图片]" }).click();
  const gallery = page.locator("[data-page='/media/gallery']");
  await gallery.getByRole("button", { name: "更多" }).click();
  await expect(page.getByRole("dialog").getByRole("button")).toHaveText(["跳转至聊天", "取消"]);
  await expect(gallery.getByRole("button", { name: "保存" })).toHaveCount(0);
});

test("a document that has gone from its folder meanwhile is sent as it was chosen", async ({
  server,
  ann,
  bob,
}, testInfo) => {
  const path = testInfo.outputPath("menu.csv");
  await writeFile(path, "noodles,12");
  server.interfere("fileUploadPrepare", { fail: 500, times: 1 });
  const { page } = ann;
  await openChat(ann, bob.name);
  await page.getByRole("button", { name: "更多" }).tap();
  await chooseFiles(page.getByRole("button", { name: "文件", exact: true }), path);
  await page.getByRole("button", { name: "发送", exact: true }).tap();
  const resend = page.getByRole("button", { name: "重新发送" });
  await expect(resend).toBeVisible();
  // `create` makes an empty folder where there is none yet, so that polling too early gives an
  // empty list and not an error.
  const copySizes = () =>
    page.evaluate(async () => {
      const all = await navigator.storage.getDirectory();
      const sizes: number[] = [];
      for await (const copy of (
        await all.getDirectoryHandle("unsent", { create: true })
      ).values()) {
        if (copy instanceof FileSystemFileHandle) sizes.push((await copy.getFile()).size);
      }
      return sizes;
    });
  // The ten bytes of "noodles,12", so the copy is complete.
  await expect.poll(copySizes).toEqual([10]);

  // The browser reads a chosen file from the disk when its content is needed. With the original
  // gone, only the copy can supply it.
  await rm(path);
  await resend.tap();
  await expect.poll(() => server.asked("msgSend").length).toBe(1);
  await expect(resend).toHaveCount(0);
});

test("a photo of which only a part was copied in time says that it is gone", async ({
  server,
  ann,
  bob,
}) => {
  await signedInBefore(ann);
  const chat = await PrivateChat.of(server, ann, bob);
  server.interfere("fileUploadPrepare", { lose: true });
  await ann.lab(async ({ actions, store, transfer }, chatId) => {
    const files = [await transfer.paint(300, 200)];
    store.emit(new actions.MediaMsgsSendAction({ chatId, files, needOrigin: false }));
  }, chat.id);
  await expect.poll(() => copyCount(ann)).toBe(2);
  await ann.lab(async ({ transfer }) => {
    // The copies come as pairs of name and file, and the smallest is taken for the thumbnail.
    // Removing it leaves one copy of two, and the photo has to count as gone although that one
    // could still be read.
    const copies = await transfer.unsentCopiesFind();
    const [[thumb = ""] = []] = [...copies].sort(([, a], [, b]) => a.size - b.size);
    await transfer.unsentCopyRemove(thumb);
  });

  const { page } = ann;
  await page.goto("/");
  await page.getByRole("button", { name: bob.name, exact: true }).click();
  await page.getByRole("button", { name: "重新发送" }).click();
  await reads(page, "文件已不在此设备上，请重新选择");
});

test("copies of files that wait leave the device when their owner signs out, not with an older login", async ({
  server,
  ann,
  bob,
}) => {
  await begin(ann);
  // A second window on the same phone. Its login is the newer one, and the file waits under it.
  const otherWindow = await Phone.of("ann", ann.context, server);
  const chat = await PrivateChat.of(server, otherWindow, bob);
  server.interfere("fileUploadPrepare", { lose: true });
  await otherWindow.lab(({ actions, store }, chatId) => {
    const files = [new File(["?"], "notes.txt")];
    store.emit(new actions.FileMsgsSendAction({ chatId, files }));
  }, chat.id);
  await expect.poll(() => copyCount(ann)).toBe(1);
  // Signing out with the older login must leave the copy alone, as the newer one still needs it.
  await ann.lab(({ actions }) => actions.logout());
  expect(await copyCount(ann)).toBe(1);
  await otherWindow.lab(({ actions }) => actions.logout());
  expect(await copyCount(ann)).toBe(0);
});

/** How many files that have yet to go up the phone has copied. */
const copyCount = (phone: Phone) =>
  phone.page.evaluate(async () => {
    const root = await navigator.storage.getDirectory();
    // Made if missing, since asking for a folder that doesn't exist would throw before the first
    // copy.
    const folder = await root.getDirectoryHandle("unsent", { create: true });
    let count = 0;
    for await (const _ of folder.keys()) count++;
    return count;
  });

/** Writes what doesn't reach the server. Gives its id. */
const fail = (phone: Phone, { id }: PrivateChat, text: string) =>
  phone.lab(
    async ({ actions, store }, { chatId, text }) => {
      // Awaited until the attempt is over, so that the callers can go on to the next message or a
      // restart with this one already failed.
      await store.perform(new actions.TextMsgSendAction({ target: chatId, text }));
      const state = store.currentState();
      // The latest message is the one just written, provided that nothing else comes into the chat
      // meanwhile.
      return store.chatLatestMsg(state, store.getChat(state, chatId))?.msgId ?? "";
    },
    { chatId: id, text },
  );
