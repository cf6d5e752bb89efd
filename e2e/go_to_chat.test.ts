import type { LocalServer } from "../server";
import { heldUp } from "./held_up";
import { begin } from "./member";
import { expect, type Phone, test } from "./screenless";
import { numbers, talk } from "./talk";

/** Someone writes to Ann in private, and her phone knows of it. */
async function write(server: LocalServer, ann: Phone, peer: Phone, count: number) {
  const { id: chatId, say } = await talk(server, peer, ann);
  await say(...numbers(1, count));
  await ann.lab(({ store }, chatId) => store.entityCache.fetchChats([chatId]), chatId);
  // The chat's record may bring the count before the messages themselves are here.
  await ann.lab(
    ({ member, store }, { chatId, count }) =>
      member.until((state) => (store.getChat(state, chatId)?.msgList?.size ?? 0) >= count),
    { chatId, count },
  );
  await expect.poll(async () => (await shown(ann, chatId)).unread).toBe(count);
  return chatId;
}

/** What a phone shows of a chat, and where the member is. */
const shown = (phone: Phone, chatId: string) =>
  phone.lab(({ base, store }, chatId) => {
    const state = store.currentState();
    const { msgListViewport, chatUnread } = store.getChat(state, chatId) ?? {};
    return {
      msgs: msgListViewport?.size,
      unread: Number(chatUnread?.chatUnreadCount),
      isCurrent: state.uiMessagePage.currentChatId === chatId,
      page: base.nav.top?.name,
    };
  }, chatId);

const open = (phone: Phone, to: { chatId?: string; userId?: string }) =>
  phone.lab(
    async ({ actions, store }, to) =>
      (await store.perform(new actions.GoToChatAction(to))).ok ? "opened" : "not opened",
    to,
  );

/** Which chats the server was told to be read, entered and left. Calls of one moment come in any order. */
const told = (server: LocalServer) =>
  server.requests
    .flatMap(({ method, content }) =>
      ["chatUnreadMark", "chatEnter", "chatLeave"].includes(method)
        ? `${method} ${(content as { chatId: string }).chatId}`
        : [],
    )
    .sort();

test("an unread chat opens at once and stays read when its older record comes", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  await begin(ann);
  const withBob = await write(server, ann, bob, 5);
  const withCat = await write(server, ann, cat, 1);

  const { until, goOn } = heldUp();
  server.interfere("chatUnreadMark", { until, times: 1 });
  expect(await open(ann, { chatId: withBob })).toBe("opened");
  const seen = { unread: 0, isCurrent: true, page: "/chat" };
  expect(await shown(ann, withBob)).toMatchObject(seen);
  const msgCount = async () => (await shown(ann, withBob)).msgs;
  await expect.poll(msgCount).toBeGreaterThan(5); // what was said before comes too

  const fetch = { itemList: [{ chatId: withBob }] };
  const { chatList } = await server.as(ann.phoneNumber).chatGet(fetch);
  expect(chatList[0]?.chatUnread.chatUnreadCount, "as the server still counts").toBe(5n);
  await ann.lab(
    ({ store }, chatId) => store.entityCache.fetchChats([chatId], { force: true }),
    withBob,
  );
  expect(await shown(ann, withBob)).toMatchObject(seen);
  goOn();

  await ann.lab(({ base }) => void base.nav.show("dialog", { view: () => null }));
  await open(ann, { chatId: withCat });
  expect(await shown(ann, withCat), "and no question about Bob").toMatchObject({ page: "/chat" });
  await ann.lab(({ base }) => base.nav.replaceAll("/home"));
  await expect
    .poll(() => told(server))
    .toEqual(
      ["chatUnreadMark", "chatEnter", "chatLeave"]
        .flatMap((method) => [`${method} ${withBob}`, `${method} ${withCat}`])
        .sort(),
    );
});

test("of two quick taps the latest wins, however slow the first one is", async ({
  server,
  ann,
  cat,
}) => {
  await begin(ann);
  const withCat = await write(server, ann, cat, 1);
  const stranger = server.as("13800138040");

  server.interfere("privateCreateOrGet", { delayMs: 500, times: 1 });
  const slow = open(ann, { userId: stranger.userId });
  expect(await open(ann, { chatId: withCat })).toBe("opened");
  expect(await slow).toBe("not opened");
  expect(await shown(ann, withCat)).toMatchObject({ isCurrent: true, page: "/chat" });
});

test("a chat that opened without a connection is filled when there is one, wherever I read", async ({
  server,
  ann,
  bob,
}) => {
  await begin(ann);
  const withBob = await write(server, ann, bob, 100);
  server.interfere("msgPullByChat", { fail: 500, times: 1 });
  await open(ann, { chatId: withBob });
  await expect.poll(() => server.asked("msgPullByChat").length).toBe(1);
  await ann.lab(({ actions, dto, store }, chatId) => {
    const direction = dto.PullDirection.OLDER;
    store.emit(new actions.MsgPullAction({ chatId, direction }));
  }, withBob);
  expect((await shown(ann, withBob)).msgs).toBe(60);
  server.cutSockets();
  await expect.poll(async () => (await shown(ann, withBob)).msgs).toBeGreaterThan(60);
});
