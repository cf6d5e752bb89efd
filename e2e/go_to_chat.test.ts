/*
 * Opens chats by running the app's actions in a phone without a screen, and checks which page the
 * member ends on, what is unread and what the server was told. `write` prepares a chat that the
 * phone already knows, `open` goes to it, `shown` reads the phone's state and `told` reads the
 * server's record of requests. Most of the cases are races: a request is held, slowed or failed,
 * something else happens meanwhile, and then the outcome is compared.
 */
import type { LocalServer } from "../server";
import { heldUp } from "./held_up";
import type { Lab } from "./lab/main";
import { begin } from "./member";
import { expect, type Phone, test } from "./screenless";
import { numbers, talk } from "./talk";

/** Someone writes to Ann in private, and her phone knows of it. */
async function write(server: LocalServer, ann: Phone, peer: Phone, count: number) {
  const { id: chatId, say } = await talk(server, peer, ann);
  await say(...numbers(1, count));
  // The phone is made to fetch the chat's record, so the chat is known before a test opens it.
  await ann.lab(({ store }, chatId) => store.entityCache.fetchChats([chatId]), chatId);
  // The chat's record may bring the count before the messages themselves are here.
  await ann.lab(
    ({ member, store }, { chatId, count }) =>
      member.until((state) => (store.getChat(state, chatId)?.msgList?.size ?? 0) >= count),
    { chatId, count },
  );
  // The tests start from this count, so it has to be settled before the chat is handed to them.
  await expect.poll(async () => (await shown(ann, chatId)).unread).toBe(count);
  return chatId;
}

/** What a phone shows of a chat, and where the member is. */
const shown = (phone: Phone, chatId: string) =>
  phone.lab(({ base, store }, chatId) => {
    // One snapshot of the state serves all fields. For a chat that the phone doesn't know, `msgs`
    // is undefined and `unread` is NaN, which matches no count.
    const state = store.currentState();
    const { msgListViewport, chatUnread } = store.getChat(state, chatId) ?? {};
    return {
      msgs: msgListViewport?.size,
      unread: Number(chatUnread?.chatUnreadCount),
      isCurrent: state.uiMessagePage.currentChatId === chatId,
      page: base.nav.top?.name,
    };
  }, chatId);

/**
 * It ends when the action has ended, with its outcome as a word. A caller that doesn't await it
 * leaves the opening under way, as the test of two quick taps does.
 */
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
  // With the mark held, the server goes on counting 5 unread while the phone already shows 0. The
  // rest of the test needs this difference.
  server.interfere("chatUnreadMark", { until, times: 1 });
  expect(await open(ann, { chatId: withBob })).toBe("opened");
  const seen = { unread: 0, isCurrent: true, page: "/chat" };
  expect(await shown(ann, withBob)).toMatchObject(seen);
  const msgCount = async () => (await shown(ann, withBob)).msgs;
  await expect.poll(msgCount).toBeGreaterThan(5); // what was said before comes too

  const fetch = { itemList: [{ chatId: withBob }] };
  const { chatList } = await server.as(ann.phoneNumber).chatGet(fetch);
  expect(chatList[0]?.chatUnread.chatUnreadCount, "as the server still counts").toBe(5n);
  // The forced fetch brings a record that still says 5. The phone must not take that number over,
  // since it has the newer knowledge.
  await ann.lab(
    ({ store }, chatId) => store.entityCache.fetchChats([chatId], { force: true }),
    withBob,
  );
  expect(await shown(ann, withBob)).toMatchObject(seen);
  goOn();

  // A dialog lies on top when the next chat is opened. The chat has to be the top page afterwards,
  // not the dialog. The `void` drops what `show` gives back.
  await ann.lab(({ base }) => void base.nav.show("dialog", { view: () => null }));
  await open(ann, { chatId: withCat });
  expect(await shown(ann, withCat), "and no question about Bob").toMatchObject({ page: "/chat" });
  // Going home leaves Cat's chat too. Without it her `chatLeave` would be missing from the list
  // below.
  await ann.lab(({ base }) => base.nav.replaceAll("/home"));
  // Three calls for two chats make six entries, each once. A call made twice would be a seventh
  // and fail the comparison. Both sides are sorted, as the order isn't fixed.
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

  // A chat that is named by its user has to be asked for first, and that answer takes 500 ms. The
  // second tap has the chat's id and overtakes it.
  server.interfere("privateCreateOrGet", { delayMs: 500, times: 1 });
  const slow = open(ann, { userId: stranger.userId });
  expect(await open(ann, { chatId: withCat })).toBe("opened");
  // The overtaken action must end by itself and say that it opened nothing. The check after it
  // shows that its late answer didn't move her either.
  expect(await slow).toBe("not opened");
  expect(await shown(ann, withCat)).toMatchObject({ isCurrent: true, page: "/chat" });
});

test("whoever goes on before their chat can open stays there", async ({ server, ann, cat }) => {
  await begin(ann);
  const hers = server.as(cat.phoneNumber);
  const writeTo = (phoneNumber: string) => ({ userId: server.as(phoneNumber).userId });
  const join = async (groupName: string) => {
    const { chatId } = await hers.groupCreate({ groupName });
    // The chat's id and the share link's data together are what `GroupJoinAction` takes. Cat makes
    // the group, so Ann isn't in it yet.
    return { chatId, ...(await hers.groupShareLinkGet({ chatId })) };
  };
  const stays = () => {};
  const goesBack = ({ base }: Lab) => base.nav.back();
  const goesOn = ({ base }: Lab) => void base.nav.push("/home/profile/info");
  // A row is the chat that is wished for, what Ann does while the request is held, and the page
  // where she must end. The rows have different people and groups, so none finds a chat that an
  // earlier one opened. With `closesPage` the page goes away as part of opening, which must not
  // count as Ann going back.
  for (const [wish, meanwhile, place] of [
    [writeTo("13800138040"), stays, "/chat"],
    [{ ...writeTo("13800138041"), closesPage: true }, stays, "/chat"],
    [writeTo("13800138042"), goesBack, "/home"],
    [writeTo("13800138043"), goesOn, "/home/profile/info"],
    [await join("午饭"), stays, "/chat"],
    [await join("晚饭"), goesBack, "/home"],
  ] as const) {
    const method = "userId" in wish ? "privateCreateOrGet" : "groupJoin";
    const { until, goOn } = heldUp();
    server.interfere(method, { until, times: 1 });
    // The record of requests grows over the whole loop, so a row waits for one more than there
    // were before it.
    const asked = server.asked(method).length;
    // Not awaited here: the action can't end before `goOn`, and waiting for it first would block
    // the test for good.
    const ended = ann.lab(async ({ actions, base, store }, wish) => {
      base.nav.replaceAll("/home");
      // The search page lies over the home page, so `goesBack` lands on "/home".
      const page = base.nav.push("/searchGlobal");
      const { perform } = store;
      if ("userId" in wish) {
        const opened = perform(new actions.GoToChatAction(wish));
        // The page is closed by its id after the opening has begun and before it is over.
        if ("closesPage" in wish) base.nav.close(page.id);
        await opened;
      } else {
        await perform(new actions.GroupJoinAction(wish));
        await store.entityCache.fetchChats([wish.chatId], { force: true }); // it opens once it is known
      }
    }, wish);
    // Ann may move on only when the request is out. Earlier, the race that is tested wouldn't
    // exist.
    await expect.poll(() => server.asked(method).length).toBe(asked + 1);
    await ann.lab(meanwhile);
    goOn();
    await ended;
    await expect.poll(() => ann.lab(({ base }) => base.nav.topPage?.name)).toBe(place);
  }
});

test("a chat that opened without a connection is filled when there is one, wherever I read", async ({
  server,
  ann,
  bob,
}) => {
  await begin(ann);
  const withBob = await write(server, ann, bob, 100);
  // Only the first pull fails. The pull of older messages further down reaches the server.
  server.interfere("msgPullByChat", { fail: 500, times: 1 });
  await open(ann, { chatId: withBob });
  await expect.poll(() => server.asked("msgPullByChat").length).toBe(1);
  await ann.lab(({ actions, dto, store }, chatId) => {
    const direction = dto.PullDirection.OLDER;
    store.emit(new actions.MsgPullAction({ chatId, direction }));
  }, withBob);
  // `write` has waited for 100 messages in `msgList`, but this counts `msgListViewport`, which has
  // 60 of them so far.
  expect((await shown(ann, withBob)).msgs).toBe(60);
  // The test doesn't ask for messages again. Losing the sockets, and the new connection after it,
  // must be enough to make the window grow.
  server.cutSockets();
  await expect.poll(async () => (await shown(ann, withBob)).msgs).toBeGreaterThan(60);
});
