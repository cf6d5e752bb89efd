/*
 * Tests catching up on missed messages, and what a restart restores of a ringing call, through the
 * phone's state instead of its pages. Both tests of missed messages start from the same outage,
 * set up by missed, which also returns the expected end state and the number of pulls made before
 * the resume. They differ in what happens while the pulls run.
 */
import * as dto from "~/dto";
import type { LocalServer } from "../server";
import { begin } from "./member";
import { PrivateChat } from "./private_chat";
import { expect, type Phone, test } from "./screenless";
import { numbers } from "./talk";

/** How much was asked for with each pull. */
const pulls = (server: LocalServer) => server.asked("msgPullByUser").map(({ limit }) => limit);

/** Ann has missed 700 messages, and each pull of them takes so long. */
async function missed(server: LocalServer, ann: Phone, bob: Phone, answerDelayMs: number) {
  const chat = await PrivateChat.of(server, ann, bob);
  // Taken before the outage, as the expected list begins with whatever the chat already held.
  const { list } = await chat.shown();
  await server.suspend();
  await chat.hear(...numbers(1, 700));
  const before = pulls(server).length;
  server.interfere("msgPullByUser", { answerDelayMs });
  await server.resume();
  // The expected state already counts "701", which isn't sent here: the calling test has to send
  // it.
  return { chat, before, all: { list: [...list, ...numbers(1, 701)], unread: 701 } };
}

test("700 messages are missed, and another comes in while they are pulled", async ({
  server,
  ann,
  bob,
}) => {
  const { chat, before, all } = await missed(server, ann, bob, 300);
  await expect.poll(() => pulls(server).length).toBeGreaterThan(before);
  await chat.hear("701");
  await expect.poll(() => chat.shown()).toMatchObject(all);
  expect(pulls(server).slice(before)).toEqual([300n, 300n, 300n]);
});

test("what a failed pull leaves out comes with the next connection", async ({
  server,
  ann,
  bob,
}) => {
  const { chat, before, all } = await missed(server, ann, bob, 1000);
  // Exactly one pull has to be seen, so the polling is much quicker than the 1000 ms each answer
  // takes; a slower look could find the second already there.
  await expect.poll(() => pulls(server).length, { interval: 50 }).toBe(before + 1);
  server.interfere("msgPullByUser", { fail: 500 });
  await chat.hear("701");
  await expect.poll(async () => (await chat.shown()).list.at(-1)).toBe("701");

  server.interfere("msgPullByUser", {});
  server.cutSockets();
  await expect.poll(() => chat.shown()).toMatchObject(all);
});

test("a call that rings shows after a restart, and not its card, which was deleted", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  const caller = server.as(bob.phoneNumber);
  const rtcRoomType = dto.RtcRoomType.RTC_ROOM_TYPE_CAMERA;
  // The call and its card are made ten seconds in the past. The clock is put back before the
  // restart.
  server.world.now = () => Date.now() - 10_000;
  const { rtcRoomId } = await caller.rtcRoomCreate({ rtcRoomType, chatId: chat.id });
  await caller.rtcRoomMemberInvite({ rtcRoomId, userIdList: [ann.userId] });
  const cardIds = () =>
    ann.lab(async ({ member, store }) => {
      // Waiting for the invitation makes this check the ringing too: without one, the ids are
      // never returned.
      await member.until(({ uiGlobal }) => uiGlobal.rtcRoomInvitationList.size > 0);
      const msgs = [...store.currentState().msg.byId.values()];
      const isCard = ({ msgContent }: (typeof msgs)[0]) => msgContent?.body.case === "rtcRoomCard";
      return msgs.filter(isCard).map(({ msgId }) => msgId);
    });
  const msgIdList = await cardIds();
  // Proves that the card was there before it was deleted, so that the empty list after the restart
  // means something.
  expect(msgIdList).toHaveLength(1);
  await server.as(ann.phoneNumber).msgDelete({ msgIdList });
  server.world.now = Date.now;

  await begin(ann);
  expect(await cardIds()).toEqual([]);
});
