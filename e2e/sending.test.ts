/*
 * Sends, deletes and resends chat messages on a phone and compares what the phone shows with what
 * the server holds. The tests make the server drop, delay, hold back or fail chosen requests, then
 * drive the app through lab, whose callback gets the app's own objects and one argument with
 * values from the test. Interference has to be set before the action it is meant for. What arrives
 * in its own time is polled for, while a plain expect stands where the state must hold already. In
 * the lists compared here the newest message comes last.
 */
import * as dto from "~/dto";
import { textMsg, textOfMsg } from "../server/testing/messages";
import { setClock } from "./clock";
import { heldUp } from "./held_up";
import { begin } from "./member";
import { PrivateChat } from "./private_chat";
import { expect, type Phone, test } from "./screenless";
import { numbers, talk } from "./talk";

/**
 * Goes to the chat and waits until its viewport holds more than one message. A chat that is
 * missing, or has no viewport yet, counts as 0 and keeps the wait going.
 */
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
  await chat.say("at the end");
  // Texts 72 to 100 are 29, so with the new one the last 30 of the page are compared. How many
  // more the page holds above them is left open.
  const end = [...numbers(72, 100), "at the end"];
  await expect.poll(async () => (await chat.shown()).page.slice(-end.length)).toEqual(end);

  await ann.lab(({ actions, member, store }, chatId) => {
    // The first message of the list is the one farthest from the newest, so a jump to it has to
    // take the page away from the end. The wait below makes sure that the state knows of the jump
    // before the page is read.
    const msgId = store.getChat(store.currentState(), chatId)?.msgList?.first()?.msgId;
    store.emit(new actions.MsgJumpAction({ chatId, msgId }));
    return member.until((state) => state.uiMessagePage.jumpToMsg !== undefined);
  }, chat.id);
  const { page } = await chat.shown();
  // Without this the last check would prove little: a page that still stood at the end would not
  // be one that shows older messages.
  expect(page).not.toContain("100");
  await chat.say("further up");
  // The message has to be in the list before the pages are compared. Otherwise they could be equal
  // just because nothing had arrived yet.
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
    // Nothing is awaited between the emit and this reading, so no answer can slip in and the entry
    // is still the phone's own.
    const pending = list()?.last();
    const size = list()?.size;
    // The pending entry has a msgId that goes away when the server's copy comes, so its absence
    // from byId is the sign that the exchange has happened.
    await member.until((state) => !state.msg.byId.has(pending?.msgId ?? ""));
    const confirmed = list()?.last();
    return {
      isSamePlace: confirmed?.chatSeqIdClient === pending?.chatSeqIdClient,
      isSameMsg: confirmed?.msgId === pending?.msgId,
      added: (list()?.size ?? 0) - (size ?? 0),
    };
  }, chat.id);
  // The size was taken with the pending entry already in the list, so 0 added means replaced, not
  // put beside it. The msgId changes, whereas chatSeqIdClient stays and with it the place in the
  // chat.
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
  await chat.say("hi");
  // The whole list is compared, so a repeated attempt that left a second "hi" on the server would
  // fail here.
  expect(await chat.held()).toEqual(["hi"]);
  expect((await chat.shown()).list.slice(-1)).toEqual(["hi"]);
});

test("messages keep their order when the socket fails under them", async ({ server, ann, bob }) => {
  const chat = await PrivateChat.of(server, ann, bob);
  // The delay covers all twenty sends, so that none is answered at once and many are under way
  // together when the sockets go.
  server.interfere("msgSend", { delayMs: 300, times: 20 });
  await ann.lab(
    ({ actions, store }, { chatId, texts }) => {
      for (const text of texts) store.emit(new actions.TextMsgSendAction({ target: chatId, text }));
    },
    { chatId: chat.id, texts: numbers(1, 20) },
  );
  // The cut waits for the twentieth request. Cut earlier, some messages would first travel on the
  // new socket and would not be put to the test.
  await expect.poll(() => server.asked("msgSend").length).toBe(20);
  server.cutSockets();
  // Equality asks for the order and for single copies: a message sent once more after the cut must
  // neither move behind later ones nor appear twice.
  await expect.poll(() => chat.held()).toEqual(numbers(1, 20));
});

test("a message deleted on its way stays away, on all phones", async ({ server, ann, bob }) => {
  const chat = await PrivateChat.of(server, ann, bob);
  const { until, goOn } = heldUp();
  // The send stays unanswered until goOn is called, so the deletion below falls into the time when
  // the phone has only its pending entry.
  server.interfere("msgSend", { until });
  server.interfere("msgDelete", { lose: true });
  const msgId = await ann.lab(({ actions, store }, chatId) => {
    store.emit(new actions.TextMsgSendAction({ target: chatId, text: "oops" }));
    // Read in the same callback as the emit, this is the id of the pending entry, and the deletion
    // has to work with it.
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
  goOn();
  // A second msgDelete shows that the phone repeats a deletion that came to nothing. The losing
  // must go on until then, or the first attempt could already succeed.
  await expect.poll(() => server.asked("msgDelete").length).toBeGreaterThan(1);
  // Empty options end the losing, so that a later attempt gets through and the server's list
  // becomes empty.
  server.interfere("msgDelete", {});
  await expect.poll(() => chat.held()).toEqual([]);
  expect((await chat.shown()).list).not.toContain("oops");
});

test("who deletes a failed message deletes it on the server too, if it has arrived there", async ({
  server,
  ann,
  bob,
}) => {
  const { id: chatId, texts } = await talk(server, ann, bob);
  // The same msgIdClient goes to the server here and into the phone's kept copy below. It is what
  // ties the two together.
  const msg = { chatId, msgIdClient: "last start:1", ...textMsg("oops") };
  // Both messages are sent with the server's clock a minute back. The real clock returns before
  // the phone takes part.
  server.world.now = () => Date.now() - 60_000;
  await server.as(ann.phoneNumber).msgSend(msg);
  await server.as(bob.phoneNumber).msgSend({ chatId, ...textMsg("what?") });
  server.world.now = Date.now;

  await PrivateChat.of(server, ann, bob);
  await ann.lab(async ({ actions, dto, store }, { msgIdClient: msgId, chatId, msgContent }) => {
    const { userId: senderId } = store.currentState().profile;
    // The kept copy has the client's id as its msgId too, so the deletion names an id that the
    // phone gave, not the server.
    const msgBase = { msgIdClient: msgId, chatId, senderId, chatSeqId: 100n };
    const kept = dto.make(dto.MsgSchema, { msgId, msgBase, msgContent });
    store.updateState((state) => store.unsentMsgsRestore(state, [{ msg: kept }]));
    // Deleting comes before pulling: only the pull brings the server's copy to the phone, which by
    // then must remember that this message was to go.
    await store.perform(new actions.MsgDeleteAction({ chatId, msgIds: [msgId] }));
    const direction = dto.PullDirection.LATEST;
    await store.perform(new actions.MsgPullAction({ chatId, direction }));
  }, msg);
  await expect.poll(texts).not.toContain("oops");
});

test("a message deleted while I was out of its group goes once I am back", async ({
  server,
  ann,
  bob,
}) => {
  const owner = server.as(bob.phoneNumber);
  const me = server.as(ann.phoneNumber);
  const members = { userIdList: [ann.userId] };
  const { chatId } = await owner.groupCreate({ groupName: "Lunch", ...members });
  // The same request serves both sides: Ann's direct look at the server and, further down, the
  // pull that the app performs.
  const pull = { chatId, direction: dto.PullDirection.LATEST, limit: 100n };
  const texts = async () => (await me.msgPullByChat(pull)).msgList.map(textOfMsg);
  await begin(ann);
  await ann.lab(({ store }, chatId) => store.entityCache.fetchChats([chatId]), chatId);

  server.setSilent(true);
  await ann.lab(async ({ actions, store }, chatId) => {
    // The send is not awaited, since its answer is held up by the silence. The deletion needs no
    // more than the pending entry, which is there at once.
    void store.perform(new actions.TextMsgSendAction({ target: chatId, text: "oops" }));
    const msgId = store.getChat(store.currentState(), chatId)?.msgList?.last()?.msgId ?? "";
    await store.perform(new actions.MsgDeleteAction({ chatId, msgIds: [msgId] }));
  }, chatId);
  await expect.poll(() => server.asked("msgSend").length).toBe(1);
  // The removal falls between the two requests: the send has reached the server, so the message
  // exists, and the deletion comes from someone who is no longer a member.
  await owner.groupMemberListUpdate({ chatId, ...members, isRemove: true });
  server.setSilent(false);
  await expect.poll(() => server.asked("msgDelete").length).toBe(1);
  await owner.groupMemberListUpdate({ chatId, ...members });
  // The one deletion had no effect. This shows that it is the pull below that makes the phone try
  // again.
  expect(await texts()).toContain("oops");

  await ann.lab(({ actions, store }, pull) => store.perform(new actions.MsgPullAction(pull)), pull);
  await expect.poll(texts).not.toContain("oops");
});

test("a failed message goes from the end of the chat when it is sent again", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  // Just the first msgSend fails, so the message stays failed until it is resent, and the resend
  // goes through.
  server.interfere("msgSend", { fail: 500, times: 1 });
  await chat.say("again");
  await chat.hear("meanwhile");
  await expect.poll(async () => (await chat.shown()).list.at(-1)).toBe("meanwhile");
  await ann.lab(({ actions, dto, store }, chatId) => {
    const state = store.currentState();
    // The failed message is found by its status, and not by its place, because "meanwhile" has
    // come in behind it.
    const failed = store
      .getChat(state, chatId)
      ?.msgList?.find(
        ({ msgId }) => store.getMsg(state, msgId)?.msgBase?.msgStatus === dto.MsgStatus.SENT_FAILED,
      );
    store.emit(new actions.MsgResendAction({ msgId: failed?.msgId ?? "" }));
  }, chat.id);
  // The server got "again" last. The phone had it before "meanwhile" and has to move it to agree.
  await expect.poll(async () => (await chat.held()).slice(-2)).toEqual(["meanwhile", "again"]);
  await expect
    .poll(async () => (await chat.shown()).list.slice(-2))
    .toEqual(["meanwhile", "again"]);
});
