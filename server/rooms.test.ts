/*
 * Tests who may join a call, what ends it and what the phones of those called hear of it. The
 * server and its world last for the whole run, while each test gets a new call from Ann in her
 * chat with Bob. The helpers ring, join and leave act on that call through rtcRoomId, and news
 * reads the messages that calls leave in a member's inbox. Those inboxes fill up from test to
 * test, so the tests look at the newest entries.
 */
import { setTimeout as delay } from "node:timers/promises";
import { afterAll, beforeAll, beforeEach, expect, test } from "vitest";
import * as dto from "~/dto";
import type { ActingMember } from "./acting_member";
import { type LocalServer, startServer } from "./index";
import { msgWith } from "./testing/messages";

const { NORMAL, CANCEL, REJECT } = dto.RtcRoomEndReason;
/**
 * Kept short because one case below waits for twice this time, 300 ms, until the server gives up
 * on a call that nobody connects to.
 */
const callPatienceMs = 150;

let server: LocalServer;
/** Bob has two phones. */
let people: Record<"ann" | "bob" | "bob2" | "cat", ActingMember>;
/** Ann has opened a call in her chat with Bob. */
let rtcRoomId: string;

beforeAll(async () => {
  server = await startServer({ log: () => {}, settings: { callPatienceMs } });
});
afterAll(() => server.stop());

beforeEach(async () => {
  // The 2 stands twice: bob and bob2 are one member acting through two devices.
  const [ann, bob, bob2, cat] = ["1", "2", "2", "3"].map((n) => server.as(`1380013800${n}`));
  people = { ann, bob, bob2, cat } as typeof people;
  const { chat } = await people.ann.privateCreateOrGet({ userId: people.bob.userId });
  const rtcRoomType = dto.RtcRoomType.RTC_ROOM_TYPE_CAMERA;
  ({ rtcRoomId } = await people.ann.rtcRoomCreate({ rtcRoomType, chatId: chat.chatId }));
});

const ring = (name: keyof typeof people) =>
  people.ann.rtcRoomMemberInvite({ rtcRoomId, userIdList: [people[name].userId] });
/**
 * By default it joins without an invitation, which is enough for a member of the call's chat. With
 * isAccepted false the same operation declines.
 */
const join = (name: keyof typeof people, invitationMsgId = "", isAccepted = true) =>
  people[name].rtcRoomJoin({ rtcRoomId, invitationMsgId, isAccepted });
const leave = (name: keyof typeof people) => people[name].rtcRoomLeave({ rtcRoomId });

/** What a member finds in his inbox of calls, newest first. */
async function news(name: keyof typeof people) {
  const direction = dto.PullDirection.LATEST;
  const request = { inboxTag: dto.UserInboxTag.RTC, limit: 3n, direction };
  const { msgList } = await people[name].msgPullByUser(request);
  return msgList.map(({ msgContent }) => msgContent.body);
}

test("a call is for those who were called, for its chat, and for whom its card was sent to", async () => {
  await expect(join("cat")).rejects.toThrow("未被邀请");
  // To someone who wasn't called the room is left out of the answer, rather than refused with an
  // error.
  expect((await people.cat.rtcRoomGet({ itemList: [{ rtcRoomId }] })).rtcRoomList).toEqual([]);
  const { invitationMsgId } = await ring("cat");
  // An invitation holds only for the one it was sent to. Bob could come in without any, but not
  // with Cat's.
  await expect(join("bob", invitationMsgId)).rejects.toThrow("未被邀请");

  const [ann, bob, cat] = await Promise.all([
    people.ann.rtcRoomGet({ itemList: [{ rtcRoomId }] }),
    join("bob"),
    join("cat", invitationMsgId),
  ]);
  expect(ann.rtcRoomList).toHaveLength(1);
  // All in a call share one key for its encryption; otherwise they couldn't understand each other.
  expect(bob.rtcAuthInfo.rtcE2eeKey).toBe(cat.rtcAuthInfo.rtcE2eeKey);

  const dan = server.as("13800138004");
  const { chat } = await people.ann.privateCreateOrGet({ userId: dan.userId });
  const card = msgWith({ case: "rtcRoomCard", value: { rtcRoomId } });
  await people.ann.msgSend({ chatId: chat.chatId, ...card });
  // Dan was never rung and isn't in the call's chat. The card that Ann sent him is what lets him
  // in.
  const joined = await dan.rtcRoomJoin({ rtcRoomId, isAccepted: true });
  expect(joined.rtcAuthInfo.rtcE2eeKey).toBe(bob.rtcAuthInfo.rtcE2eeKey);
});

test("of two phones that accept only the first comes in, and both hear of it", async () => {
  const { invitationMsgId } = await ring("bob");
  // Both requests are under way together, and allSettled keeps the failure of one from hiding the
  // outcome of the other.
  const [first, second] = await Promise.allSettled([
    join("bob", invitationMsgId),
    join("bob2", invitationMsgId),
  ]);
  expect([first.status, second.status]).toEqual(["fulfilled", "rejected"]);
  const value = { invitationMsgId, isAccepted: true };
  // toMatchObject wants arrays of equal length, so the two empty objects stand for older entries,
  // whatever they hold. The newest must be the confirmation.
  expect(await news("bob")).toMatchObject([{ case: "rtcRoomJoinConfirm", value }, {}, {}]);
  await expect(ring("bob")).rejects.toThrow("已在通话中");
});

// Each row has a name, the expected reason and what happens to the call. An undefined reason means
// that the call goes on.
test.each<[string, dto.RtcRoomEndReason | undefined, () => Promise<unknown>]>([
  ["one of two leaves", NORMAL, async () => join("bob").then(() => leave("bob"))],
  [
    "one of three leaves",
    undefined,
    async () => {
      // With Cat and Bob in, two are left after Ann goes, and so the call lasts even without the
      // one who opened it.
      await join("cat", (await ring("cat")).invitationMsgId);
      await join("bob");
      await leave("ann");
    },
  ],
  ["it rings, and the caller leaves", CANCEL, async () => ring("bob").then(() => leave("ann"))],
  [
    "the called refuses, and the caller says so",
    REJECT,
    async () => {
      // Bob's refusal is one request and the end of the call another: Ann's client passes the
      // reason on.
      await join("bob", (await ring("bob")).invitationMsgId, false);
      await people.ann.rtcRoomLeave({ rtcRoomId, end: true, rtcRoomEndReason: REJECT });
    },
  ],
  ["no device connects", CANCEL, () => delay(2 * callPatienceMs)],
])("%s: the call ends with reason %s", async (_, reason, happen) => {
  await happen();
  const { base, cards } = server.world.rooms.get(rtcRoomId) ?? {};
  expect(Boolean(base?.rtcRoomEndedAt)).toBe(reason !== undefined);
  // A running call reads NORMAL here too, so the reason alone doesn't tell that a call is over;
  // rtcRoomEndedAt does.
  expect(base?.rtcRoomEndReason).toBe(reason ?? NORMAL);
  // The card in the chat must show the final state of an ended call. For a running one the empty
  // object matches any state.
  expect(cards?.[0]?.content.body).toMatchObject({ value: { rtcRoomBase: reason ? base : {} } });
  if (reason !== undefined) await expect(join("bob")).rejects.toMatchObject({ code: 40300002 });
});

test("the phones of who is called fall silent when the call ends", async () => {
  const { invitationMsgId } = await ring("bob");
  await people.ann.rtcRoomLeave({ rtcRoomId, end: true, rtcRoomEndReason: CANCEL });
  const [cancelled, invitation] = await news("bob");
  expect(invitation).toMatchObject({ case: "rtcRoomInvitation", value: { rtcRoomId } });
  // The cancellation names the invitation it takes back, so that a phone knows which ringing to
  // stop.
  expect(cancelled).toMatchObject({ value: { invitationMsgId, userIdList: [people.bob.userId] } });
});
