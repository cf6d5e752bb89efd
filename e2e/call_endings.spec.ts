/*
 * Tests that a call ends for both sides and leaves no room open on the server, whichever request
 * or answer goes missing. The tests hold up, drop or lose single requests by name, and then
 * compare the phones' state with the server's rooms and the reasons these ended for. Many steps
 * wait until the server has been asked for something, because the case tested exists only between
 * that request and its answer. An interference without a number of times lasts until it is
 * replaced.
 */
import * as dto from "~/dto";
import type { LocalServer } from "../server";
import { isOver, membersInside } from "../server/world/room";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { begin } from "./member";
import type { Phone } from "./phone";
import { reads } from "./toasts";

const call = (caller: Phone, called: Phone) =>
  caller.lab(({ calls }, userId) => calls.call(userId), called.userId);
const answer = (phone: Phone, isAccepted: boolean) =>
  phone.lab(({ calls }, how) => calls.answer(how), { isAccepted });
const hangUp = (phone: Phone) => phone.lab(({ calls }) => calls.hangUp());
/**
 * Waits until each phone is out of any call, so the next part of a test can start from there.
 */
const areIdle = (...phones: Phone[]) =>
  Promise.all(phones.map((phone) => phone.lab(({ calls }) => calls.idle())));

declare global {
  // Keeps the promise in the page between two calls of lab, as a promise itself can't be handed
  // out of the page.
  var hasPassed: Promise<void>;
}

/** Does something that brings a phone into a state which may be over at once, so it looks before. */
async function passes(
  phone: Phone,
  state: "connected" | "reconnecting",
  after: () => unknown,
): Promise<void> {
  await phone.lab(({ calls }, state) => {
    // The promise is stored and not returned. Returned, it would be waited for before the step
    // that brings the state about, and neither would ever come.
    globalThis.hasPassed = calls[state]();
  }, state);
  await after();
  await phone.lab(() => globalThis.hasPassed);
}

const roomOf = (phone: Phone) =>
  phone.lab(({ store }) => store.currentState().uiMeetingPage.rtcRoomId);
const openRooms = ({ world }: LocalServer) =>
  [...world.rooms.values()].filter((room) => !isOver(room));
const openRoomIds = (server: LocalServer) => openRooms(server).map(({ id }) => id);

/** Gives how the rooms that have been opened since have ended. */
function endReasonsNote({ world }: LocalServer): () => dto.RtcRoomEndReason[] {
  // Rooms stay in the world after they end, and new ones are added behind. With two rooms at the
  // start, slice(2) gives those opened later, in their order.
  const past = world.rooms.size;
  return () => [...world.rooms.values()].slice(past).map(({ base }) => base.rtcRoomEndReason);
}

const { REJECT, CANCEL, TIMEOUT } = dto.RtcRoomEndReason;

test("a call that is refused or not answered is over for both, and the next one can be placed", async ({
  server,
  ann,
  bob,
}) => {
  await Promise.all([begin(ann), begin(bob)]);
  const endReasons = endReasonsNote(server);
  await call(ann, bob);
  await answer(bob, false);
  await reads(ann.page, "李四已拒绝视频通话");
  await areIdle(ann, bob);

  // Nobody is patient from the moment on in which Ann's phone is in the room.
  const asked = () => server.asked("rtcRoomMemberInvite").length;
  const before = asked();
  server.interfere("rtcRoomMemberInvite", { delayMs: 2000, times: 1 });
  await ann.lab(({ calls }, userId) => calls.begin(userId), bob.userId);
  // The patience is changed only when the request has reached the server, so everything before it
  // runs under the setting used until then.
  await expect.poll(asked).toBe(before + 1);
  Object.assign(server.world.settings, { callPatienceMs: 2000 });
  await reads(ann.page, "李四超时未接通");
  await areIdle(ann, bob);
  // One room for each of the two calls: the first ended by Bob's refusal, the second by time.
  await expect.poll(endReasons).toEqual([REJECT, TIMEOUT]);
});

test("two who call each other meet in one room", async ({ server, ann, bob }) => {
  await Promise.all([begin(ann), begin(bob)]);
  const endReasons = endReasonsNote(server);

  // One accepts. The first answer to that gets lost.
  await call(ann, bob);
  await call(bob, ann);
  // Bob is let in but isn't told, so his phone has to ask again.
  server.interfere("rtcRoomJoin", { drop: true, times: 1 });
  await answer(bob, true);
  await ann.lab(({ calls }) => calls.connected());
  await hangUp(ann);
  await reads(bob.page, "视频通话已结束");
  await areIdle(ann, bob);

  // Both accept, and neither knows of the other.
  await call(ann, bob);
  await call(bob, ann);
  const acceptances = server.asked("rtcRoomJoin").length;
  server.setSilent(true);
  // Not awaited here, since neither answer can be completed while the server is silent.
  const answers = [ann, bob].map((phone) => answer(phone, true));
  // Both requests have to be there before the server speaks again. Otherwise one phone could hear
  // of the other's acceptance and the case would be a different one.
  await expect.poll(() => server.asked("rtcRoomJoin").length).toBe(acceptances + 2);
  server.setSilent(false);
  await Promise.all(answers);
  expect(await roomOf(ann)).toBe(await roomOf(bob));
  await hangUp(bob);
  await areIdle(ann, bob);
  // Each half of the test opened two rooms, one by each caller. All four end with the same reason,
  // including those that nobody talked in.
  await expect.poll(endReasons).toEqual(Array(4).fill(CANCEL));
});

test("whoever gives up a call ends it, whatever gets lost", async ({ server, ann, bob }) => {
  await Promise.all([begin(ann), begin(bob)]);
  const endReasons = endReasonsNote(server);

  // The answer to its creation.
  server.interfere("rtcRoomCreate", { drop: true });
  await ann.lab(({ calls }, userId) => calls.begin(userId), bob.userId);
  server.interfere("rtcRoomCreate", {});
  // The room was made, but Ann's phone never got its id from the answer. It has to be closed
  // nevertheless.
  await expect.poll(() => openRoomIds(server)).toEqual([]);

  // Before it rings.
  await ann.lab(({ calls }, userId) => calls.begin(userId).then(calls.hangUp), bob.userId);

  // Just as Bob accepts.
  await call(ann, bob);
  // Ann is connected as soon as the server lets Bob in, while his phone waits two more seconds for
  // the answer. She hangs up in between.
  server.interfere("rtcRoomJoin", { answerDelayMs: 2000, times: 1 });
  // With void lab returns at once. Waiting for the answer would use up the very time in which Ann
  // has to hang up.
  await bob.lab(({ calls }) => void calls.answer({ isAccepted: true }));
  await ann.lab(({ calls }) => calls.connected());
  await hangUp(ann);
  await reads(bob.page, "视频通话已结束");
  await areIdle(ann, bob);

  // Before the server hears that he does, and he doesn't hear of her either.
  await call(ann, bob);
  const { until, goOn } = heldUp();
  // The request is held at the server until goOn is called, so the room can be ended before it is
  // dealt with.
  server.interfere("rtcRoomJoin", { until, times: 1 });
  const joins = () => server.asked("rtcRoomJoin").length;
  const joinsBefore = joins();
  // Performs the action itself instead of using calls.answer, because its result carries the
  // reason that is checked at the end.
  const accepted = bob.lab(async ({ actions, member, store }) => {
    const invitation = () => store.currentState().uiGlobal.rtcRoomInvitationList.first();
    await member.until(() => invitation() !== undefined);
    const { invitationMsgId = "" } = invitation() ?? {};
    const devices = new store.UiCurrentRtcRoom();
    return store.perform(new actions.RtcRoomInvitationAnswerAction({ invitationMsgId, devices }));
  });
  // Ann may hang up only when Bob's request is on its way, or he would not have accepted first.
  await expect.poll(joins).toBe(joinsBefore + 1);
  // Bob isn't told that the call is over, which leaves the answer to his request as the way to
  // learn it.
  server.interfere("msgPushByUser", { drop: true });
  await hangUp(ann);
  await expect.poll(() => openRoomIds(server)).toEqual([]);
  // The room is closed by now, so the held request meets one that has ended.
  goOn();
  expect((await accepted).reason).toBe("视频通话已结束");
  server.interfere("msgPushByUser", {});
  await areIdle(ann, bob);

  await call(ann, bob);
  server.setSilent(true);
  await hangUp(ann);
  server.setSilent(false);
  await areIdle(ann, bob);

  // Nothing of it reaches the server, neither by the room's socket nor past it.
  await call(ann, bob);
  server.interfere("rtcRoomMemberInviteCancel", { lose: true, times: 1 });
  // Twice, once for each of the two ways by which the phone tries to leave.
  server.interfere("rtcRoomLeave", { lose: true, times: 2 });
  await hangUp(ann);
  // With both attempts lost, the cut is what still tells the server that the phones are gone.
  server.cutSockets();
  await areIdle(ann, bob);
  // Compares which reasons occur and not how many rooms there were, as a call that is given up
  // early may not have opened one.
  await expect.poll(() => new Set(endReasons())).toEqual(new Set([CANCEL]));
});

test("a call goes on ringing when the caller's phone loses its connection, and nobody is left alone in one", async ({
  server,
  ann,
  bob,
}) => {
  await Promise.all([begin(ann), begin(bob)]);
  // The invitation takes effect, but Ann's phone doesn't hear so before it loses its connection.
  server.interfere("rtcRoomMemberInvite", { drop: true, times: 1 });
  await call(ann, bob);
  await passes(ann, "reconnecting", () => server.cutSockets(ann.phoneNumber));
  await ann.lab(({ member }) => member.until(({ uiMeetingPage }) => Boolean(uiMeetingPage.ws)));
  // Once connected again the phone must not have invited Bob a second time.
  expect(server.asked("rtcRoomMemberInvite")).toHaveLength(1);

  // Bob's phone hears nothing of having been let in.
  server.interfere("rtcRoomJoin", { drop: true });
  // Ann's phone gets connected when Bob is let in and may drop out of that state soon after, so it
  // is watched from before he accepts.
  await passes(ann, "connected", () =>
    bob.lab(({ calls }) => void calls.answer({ isAccepted: true })),
  );
  await areIdle(ann, bob);
});

test("whoever accepts a call and then refuses it stays in their own meeting", async ({
  server,
  ann,
  bob,
}) => {
  await Promise.all([begin(ann), begin(bob)]);
  await call(ann, bob);
  // Four seconds in which Bob's acceptance is under way, long enough for him to refuse and to
  // start a meeting.
  server.interfere("rtcRoomJoin", { answerDelayMs: 4000, times: 1 });
  await bob.lab(({ calls, member }) => {
    void calls.answer({ isAccepted: true });
    // Returns when the invitation is marked as answered, so the refusal below really comes after
    // the acceptance.
    return member.until(({ uiGlobal: { rtcRoomInvitationList: invitations } }) =>
      invitations.some(({ isAnswered }) => isAnswered),
    );
  });
  await answer(bob, false);
  const meetingId = await bob.lab(({ calls }) => calls.meetingStart());
  await areIdle(ann);
  // The late answer to the acceptance must not pull Bob out of his meeting and into the call.
  expect(await roomOf(bob)).toBe(meetingId);
  await expect.poll(() => openRoomIds(server)).toEqual([meetingId]);
});

test("whoever leaves a meeting without a network is gone once they have one again", async ({
  server,
  ann,
  bob,
}) => {
  await Promise.all([begin(ann), begin(bob)]);
  const meetingId = await bob.lab(({ calls }) => calls.meetingStart());
  await ann.lab(({ calls }, id) => calls.meetingJoin(id), meetingId);
  const insideIds = () =>
    openRooms(server).flatMap((room) => membersInside(room).map(({ user }) => user.id));
  expect(insideIds()).toEqual([bob.userId, ann.userId]);
  await server.suspend();
  // Started without waiting for the server, which is suspended and can't answer.
  await ann.lab(({ actions, store }) => store.emit(new actions.RtcRoomLeaveAction()));
  // Resuming before the phone has given up this request would test a slow answer and not a lost
  // one. Afterwards it has to be gone from the room all the same.
  await expect.poll(() => ann.log.join()).toContain("rtcRoomLeave got no answer");
  await server.resume();
  await expect.poll(insideIds).toEqual([bob.userId]);
});

test("whoever is called while their own call is still being placed can take the other one", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  await Promise.all([ann, bob, cat].map((phone) => begin(phone)));
  const { until: answerUntil, goOn } = heldUp();
  // Just the answer is held. The room itself is made at once, as the count of two open rooms shows
  // later.
  server.interfere("rtcRoomCreate", { answerUntil, times: 1 });
  await ann.lab(({ calls }, userId) => void calls.begin(userId), cat.userId);
  // Bob calls only when Ann's own call has reached the server, so the two really overlap.
  await expect.poll(() => server.asked("rtcRoomCreate").length).toBe(1);
  await call(bob, ann);
  await answer(ann, true);
  expect(openRoomIds(server).length, "the first room still waits").toBe(2);
  // Now Ann's phone learns of a room that she no longer wants. That one has to be closed, and she
  // must stay in Bob's.
  goOn();
  const callId = await roomOf(bob);
  await expect.poll(() => openRoomIds(server)).toEqual([callId]);
  expect(await roomOf(ann)).toBe(callId);
});
