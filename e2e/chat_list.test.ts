/*
 * Starts a phone without a screen against a local server and checks how its store fills with
 * chats: in slices, after a lost connection, and once a failing list call works again. The
 * server's state and its interference are set up before begin, because the phone starts loading
 * there. Afterwards the store's count is compared with the calls that the server was asked.
 */
import type { LocalServer } from "../server";
import { heldUp } from "./held_up";
import { begin } from "./member";
import { expect, type Phone, test } from "./screenless";

/** Ann is put into groups until she has so many chats. Gives their ids as the server lists them. */
async function addChats(server: LocalServer, ann: Phone, bob: Phone, count: number) {
  const her = server.as(ann.phoneNumber);
  const list = async () => (await her.chatListGet({ limit: 10_000n })).chatIdList;
  // Chats that she already has count too: with 20 at the start and 320 wanted, groups "20" to
  // "319" are added.
  for (let size = (await list()).length; size < count; size++) {
    await server
      .as(bob.phoneNumber)
      .groupCreate({ groupName: `${size}`, userIdList: [ann.userId] });
  }
  return list();
}

const knownCount = (phone: Phone) =>
  phone.lab(({ store }) =>
    store.currentState().chat.byId.count(({ chatBase }) => chatBase !== undefined),
  );

const fetched = (server: LocalServer) =>
  server.asked("chatGet").map(({ itemList }) => itemList.map(({ chatId }) => chatId));

test("320 chats come in three slices, up to 50 with one call", async ({ server, ann, bob }) => {
  const chatIds = await addChats(server, ann, bob, 320);
  // Without the snapshot all 320 have to come by chatGet: six calls of 50 and one of 20.
  server.interfere("chatListSnapshotGet", { fail: 500 });
  server.interfere("msgPullByUser", { fail: 500 }); // news of a group that she joined loads it again
  await begin(ann);
  await expect.poll(() => knownCount(ann)).toBe(320);

  const calls = fetched(server);
  expect(calls.map((ids) => ids.length)).toEqual([50, 50, 50, 50, 50, 50, 20]);
  const slices = [calls.slice(0, 3), calls.slice(3, 6), calls.slice(6)].map((ids) => ids.flat());
  // Sorted on both sides, so the order within a slice is free, but which ids belong to which slice
  // is not.
  expect(slices.map((ids) => ids.sort())).toEqual(
    [chatIds.slice(0, 150), chatIds.slice(150, 300), chatIds.slice(300)].map((ids) => ids.sort()),
  );
});

test("chats that a lost connection kept away come with the next one", async ({
  server,
  ann,
  bob,
}) => {
  await addChats(server, ann, bob, 120);
  const { until, goOn } = heldUp();
  server.interfere("chatGet", { until });
  await begin(ann);
  // The call must be under way before the connection goes, or nothing would be lost with it.
  await expect.poll(() => fetched(server).length).toBeGreaterThan(0);
  await server.suspend();
  await ann.lab(({ member }) =>
    member.until(({ connectionState }) => connectionState !== "ConnectionState.Connected"),
  );
  expect(await knownCount(ann), "those on top came with the snapshot").toBe(50);

  server.interfere("chatGet", {});
  goOn();
  await server.resume();
  await expect.poll(() => knownCount(ann)).toBe(120);
});

test("no list shows until the server has told what is in it", async ({ server, ann }) => {
  const isShown = () => ann.lab(({ store }) => store.currentState().uiMessagePage.chatListLoaded);
  server.interfere("chatListSnapshotGet", { fail: 500 });
  server.interfere("chatListGet", { fail: 500 });
  await begin(ann);
  await expect.poll(() => server.asked("chatListGet").length).toBeGreaterThan(0);
  // Only after the failed call was asked does false say anything.
  expect(await isShown()).toBe(false);

  server.interfere("chatListGet", {});
  server.cutSockets();
  await expect.poll(isShown).toBe(true);
  expect(await knownCount(ann)).toBeGreaterThan(0);
});
