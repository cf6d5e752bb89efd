import { setClock } from "./clock";
import { expect, test } from "./fixtures";
import { begin } from "./member";
import type { Phone } from "./phone";
import { PrivateChat } from "./private_chat";
import { signedInBefore } from "./signed_in_before";
import { numbers } from "./talk";

/** Writes into a chat. Resolves when the server has it, or it has failed. */
const say = (phone: Phone, { id }: PrivateChat, text: string) =>
  phone.lab(
    ({ actions, store }, message) => store.perform(new actions.TextMsgSendAction(message)),
    { target: id, text },
  );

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
  await clock.pauseAt(Date.now() + 60_000);

  server.setSilent(true);
  const quick = say(ann, chat, "quick");
  await shows("quick");
  await clock.runFor(900);
  expect(await mark()).toBe("VISIBLE");
  server.setSilent(false);
  await quick;
  await clock.runFor(1000);
  expect(await mark()).toBe("VISIBLE");

  server.setSilent(true);
  const slow = say(ann, chat, "slow");
  await shows("slow");
  await clock.runFor(999);
  expect(await mark()).toBe("VISIBLE");
  await clock.runFor(1);
  expect(await mark()).toBe("SENDING");
  server.setSilent(false);
  await slow;
  await expect.poll(mark).toBe("VISIBLE");
});

const open = (phone: Phone, { id }: PrivateChat) =>
  phone.lab(({ actions, member, store }, chatId) => {
    store.emit(new actions.GoToChatAction({ chatId }));
    return member.until((state) => (store.getChat(state, chatId)?.msgListViewport?.size ?? 0) > 1);
  }, id);

test("what I write follows the newest messages, and leaves a page alone that shows older ones", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  await chat.hear(...numbers(1, 100));
  await expect.poll(async () => (await chat.shown()).list.at(-1)).toBe("100");
  await open(ann, chat);
  await say(ann, chat, "at the end");
  const end = [...numbers(72, 100), "at the end"];
  await expect.poll(async () => (await chat.shown()).page.slice(-end.length)).toEqual(end);

  await ann.lab(({ actions, member, store }, chatId) => {
    const msgId = store.getChat(store.currentState(), chatId)?.msgList?.first()?.msgId;
    store.emit(new actions.MsgJumpAction({ chatId, msgId }));
    return member.until((state) => state.uiMessagePage.jumpToMsg !== undefined);
  }, chat.id);
  const { page } = await chat.shown();
  expect(page).not.toContain("100");
  await say(ann, chat, "further up");
  await expect.poll(async () => (await chat.shown()).list.at(-1)).toBe("further up");
  expect((await chat.shown()).page).toEqual(page);
});

test("the server's copy takes the place of the one that showed until then", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  const places = await ann.lab(async ({ actions, member, store }, chatId) => {
    const list = () => store.getChat(store.currentState(), chatId)?.msgList;
    store.emit(new actions.TextMsgSendAction({ target: chatId, text: "hi" }));
    const pending = list()?.last();
    const size = list()?.size;
    await member.until((state) => !state.msg.byId.has(pending?.msgId ?? ""));
    const confirmed = list()?.last();
    return {
      isSamePlace: confirmed?.chatSeqIdClient === pending?.chatSeqIdClient,
      isSameMsg: confirmed?.msgId === pending?.msgId,
      added: (list()?.size ?? 0) - (size ?? 0),
    };
  }, chat.id);
  expect(places).toEqual({ isSamePlace: true, isSameMsg: false, added: 0 });
});

test("a message is sent when it comes back, though no answer does", async ({
  server,
  ann,
  bob,
}) => {
  await setClock(ann, { speed: 20 }); // so that it gives up waiting sooner
  const chat = await PrivateChat.of(server, ann, bob);
  server.interfere("msgSend", { drop: true });
  await say(ann, chat, "hi");
  expect(await chat.held()).toEqual(["hi"]);
  expect((await chat.shown()).list.slice(-1)).toEqual(["hi"]);
});

test("messages keep their order when the socket fails under them", async ({ server, ann, bob }) => {
  const chat = await PrivateChat.of(server, ann, bob);
  server.interfere("msgSend", { delayMs: 300, times: 20 });
  await ann.lab(
    ({ actions, store }, { chatId, texts }) => {
      for (const text of texts) store.emit(new actions.TextMsgSendAction({ target: chatId, text }));
    },
    { chatId: chat.id, texts: numbers(1, 20) },
  );
  await expect.poll(() => server.asked("msgSend").length).toBe(20);
  server.cutSockets();
  await expect.poll(() => chat.held()).toEqual(numbers(1, 20));
});

test("a message deleted on its way stays away, on all phones", async ({ server, ann, bob }) => {
  const chat = await PrivateChat.of(server, ann, bob);
  server.interfere("msgSend", { delayMs: 500 });
  server.interfere("msgDelete", { lose: true });
  const msgId = await ann.lab(({ actions, store }, chatId) => {
    store.emit(new actions.TextMsgSendAction({ target: chatId, text: "oops" }));
    return store.getChat(store.currentState(), chatId)?.msgList?.last()?.msgId;
  }, chat.id);
  await expect.poll(() => server.asked("msgSend").length).toBe(1);
  await ann.lab(
    ({ actions, store }, { chatId, msgId = "" }) => {
      store.emit(new actions.MsgDeleteAction({ chatId, msgIds: [msgId] }));
    },
    { chatId: chat.id, msgId },
  );
  expect((await chat.shown()).list).not.toContain("oops");
  const browserTries = 3;
  await expect.poll(() => server.asked("msgDelete").length).toBeGreaterThan(browserTries);
  server.interfere("msgDelete", {});
  await expect.poll(() => chat.held()).toEqual([]);
  expect((await chat.shown()).list).not.toContain("oops");
});

test("what a deleted message was to bring goes up no further", async ({ server, ann, bob }) => {
  const chat = await PrivateChat.of(server, ann, bob);
  server.files.interfere = () => ({ delayMs: 500 });
  await ann.lab(async ({ actions, dto, member, store, transfer }, chatId) => {
    const { UiMsgUploadType } = store;
    const file = new File(["?"], "notes.txt");
    const cover = await transfer.imageCompress(await transfer.paint(2000, 1000));
    const photo = await transfer.imageCompress(await transfer.paint(1000, 2000), {
      needOrigin: true,
    });
    if (!cover || !photo) throw new Error("a picture can't be prepared");
    const video = { file, width: 2000, height: 1000, duration: 1, cover };

    const uploads = [
      { uploadType: UiMsgUploadType.FILE, file },
      { uploadType: UiMsgUploadType.IMAGE, compressionImage: photo },
      { uploadType: UiMsgUploadType.VIDEO, compressionVideo: video },
    ];
    const { FILE, IMAGE, VIDEO } = dto.MsgType;
    for (const [index, msgType] of [FILE, IMAGE, VIDEO].entries()) {
      const uploadList = [new store.UiMsgUpload(uploads[index] ?? {})];
      const msgContent = dto.emptyOf(dto.MsgContentSchema);
      const sent = store.perform(
        new actions.MsgSendAction({ target: chatId, msgType, msgContent, uploadList }),
      );
      const msgId = store.getChat(store.currentState(), chatId)?.msgList?.last()?.msgId ?? "";
      const upload = () => store.getMsg(store.currentState(), msgId)?.uploadList?.[0];
      await member.until(() => upload()?.uploadController !== undefined);
      await store.perform(new actions.MsgDeleteAction({ chatId, msgIds: [msgId] }));
      await sent;
      if (!upload()?.progress?.isCancel) throw new Error("it goes on");
    }
  }, chat.id);
  await say(ann, chat, "something else");
  expect(server.asked("fileUploadConfirm")).toEqual([]);
  expect(await chat.held()).toEqual(["something else"]);
});

test("a failed message goes from the end of the chat when it is sent again", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  server.interfere("msgSend", { fail: 500, times: 1 });
  await say(ann, chat, "again");
  await chat.hear("meanwhile");
  await expect.poll(async () => (await chat.shown()).list.at(-1)).toBe("meanwhile");
  await ann.lab(({ actions, dto, store }, chatId) => {
    const state = store.currentState();
    const failed = store
      .getChat(state, chatId)
      ?.msgList?.find(
        ({ msgId }) => store.getMsg(state, msgId)?.msgBase?.msgStatus === dto.MsgStatus.SENT_FAILED,
      );
    store.emit(new actions.MsgResendAction({ msgId: failed?.msgId ?? "" }));
  }, chat.id);
  await expect.poll(async () => (await chat.held()).slice(-2)).toEqual(["meanwhile", "again"]);
  await expect
    .poll(async () => (await chat.shown()).list.slice(-2))
    .toEqual(["meanwhile", "again"]);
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
  await resend.first().click();
  await expect(resend).toHaveCount(1);
  await resend.click();
  await expect(resend).toHaveCount(0);
  await expect.poll(() => withBob.held()).toEqual(["到了", "在楼下"]);

  await begin(ann, cat);
  expect((await withCat.shown()).list, "on the same phone").not.toContain("开会吗");

  await signedInBefore(ann);
  await page.goto("/");
  await page.getByRole("button", { name: cat.name, exact: true }).click();
  await resend.click();
  await expect.poll(() => withCat.held()).toEqual(["开会吗"]);
  await expect(resend).toHaveCount(0);
});

/** Writes what doesn't reach the server. Gives its id. */
const fail = (phone: Phone, { id }: PrivateChat, text: string) =>
  phone.lab(
    async ({ actions, store }, { chatId, text }) => {
      await store.perform(new actions.TextMsgSendAction({ target: chatId, text }));
      const state = store.currentState();
      return store.chatLatestMsg(state, store.getChat(state, chatId))?.msgId ?? "";
    },
    { chatId: id, text },
  );
