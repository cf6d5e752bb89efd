import * as dto from "~/dto";
import { membersInside } from "../server/world/room";
import { expect, test } from "./fixtures";
import { begin } from "./member";
import type { Phone } from "./phone";

const perceived = (phone: Phone) => phone.lab(({ calls }) => calls.perceived());
const all = { seen: 2, heard: 2 };

test("three people see and hear each other, also while the server can't be reached", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  const phones = [ann, bob, cat];
  await Promise.all(phones.map((phone) => begin(phone)));
  const accept = async (phone: Phone) => {
    await phone.lab(({ calls }) => calls.answer({ isAccepted: true }));
    await phone.lab(({ calls }) => calls.speak());
  };
  const invite = (phone: Phone) =>
    ann.lab(
      ({ actions, store }, userIdList) =>
        store.perform(new actions.RtcRoomMemberInviteAction({ userIdList })),
      [phone.userId],
    );

  await ann.lab(({ calls }, userId) => calls.call(userId), bob.userId);
  await accept(bob);
  await ann.lab(({ calls }) => calls.speak());
  await expect.poll(() => perceived(ann)).toEqual({ seen: 1, heard: 1 });

  // Without their key nobody finds out more than that they talk.
  const [room] = [...server.world.rooms.values()].slice(-1);
  if (!room) throw new Error("there is no room");
  const { e2eeKey } = room;
  room.e2eeKey = "another";
  await invite(cat);
  await accept(cat);
  expect(await perceived(cat)).toEqual({ seen: 0, heard: 0 });
  expect(await perceived(bob)).toEqual({ seen: 1, heard: 1 });
  await cat.lab(({ actions, store }) => store.perform(new actions.RtcRoomLeaveAction()));

  room.e2eeKey = e2eeKey;
  await invite(cat);
  await accept(cat);
  for (const phone of phones) await expect.poll(() => perceived(phone)).toEqual(all);

  // Ann's token has lapsed, and at first she gets no other.
  await ann.lab(({ calls }) => calls.tokenLapse());
  server.interfere("rtcTokenRefresh", { fail: 50000000, times: 1 });
  server.setSilent(true);
  server.cutSockets();
  await Promise.all(phones.map((phone) => phone.lab(({ calls }) => calls.reconnecting())));
  for (const phone of phones) await expect.poll(() => perceived(phone)).toEqual(all);
  server.setSilent(false);
  await Promise.all(phones.map((phone) => phone.lab(({ calls }) => calls.connected())));
  expect(server.asked("rtcTokenRefresh")).not.toEqual([]);
  await cat.lab(({ actions, store }) => store.perform(new actions.RtcRoomLeaveAction()));
  await expect.poll(() => perceived(ann)).toEqual({ seen: 1, heard: 1 });

  await bob.lab(({ actions, store }) => store.perform(new actions.RtcRoomLeaveAction()));
  await ann.lab(({ member }) => member.until(({ uiMeetingPage }) => !uiMeetingPage.rtcRoomId));
  expect(await ann.lab(({ base }) => base.currentToast()?.message)).toBe("视频通话已结束");
});

test("a call ends with what either of the two does, and the next one can be placed", async ({
  server,
  ann,
  bob,
}) => {
  await Promise.all([begin(ann), begin(bob)]);
  const call = (caller: Phone, called: Phone) =>
    caller.lab(({ calls }, userId) => calls.call(userId), called.userId);
  const answer = (phone: Phone, isAccepted: boolean) =>
    phone.lab(({ calls }, how) => calls.answer(how), { isAccepted });
  const hangUp = (phone: Phone) => phone.lab(({ calls }) => calls.hangUp());
  const areIdle = () =>
    Promise.all([ann, bob].map((phone) => phone.lab(({ calls }) => calls.idle())));
  const toast = (phone: Phone) => phone.lab(({ base }) => base.currentToast()?.message);
  const past = server.world.rooms.size;
  const endReasons = () =>
    [...server.world.rooms.values()].slice(past).map(({ base }) => base.rtcRoomEndReason);

  await call(ann, bob);
  await answer(bob, false);
  await areIdle();
  expect(await toast(ann)).toBe("李四已拒绝视频通话");

  // Each calls the other, and one accepts. The first answer to that gets lost.
  await call(ann, bob);
  await call(bob, ann);
  server.interfere("rtcRoomJoin", { drop: true, times: 1 });
  await answer(bob, true);
  await ann.lab(({ calls }) => calls.connected());
  await hangUp(ann);
  await areIdle();
  expect(await toast(bob)).toBe("视频通话已结束");

  // Both accept, and neither knows of the other.
  await call(ann, bob);
  await call(bob, ann);
  const acceptances = server.asked("rtcRoomJoin").length;
  server.setSilent(true);
  const answers = [ann, bob].map((phone) => answer(phone, true));
  await expect.poll(() => server.asked("rtcRoomJoin").length).toBe(acceptances + 2);
  server.setSilent(false);
  await Promise.all(answers);
  const rooms = [ann, bob].map((phone) =>
    phone.lab(({ store }) => store.currentState().uiMeetingPage.rtcRoomId),
  );
  expect(await rooms[0]).toBe(await rooms[1]);
  await hangUp(bob);
  await areIdle();

  // A call whose answer got lost leaves no room open, and the next one can be placed.
  server.interfere("rtcRoomCreate", { drop: true });
  await ann.lab(({ calls }, userId) => calls.begin(userId), bob.userId);
  server.interfere("rtcRoomCreate", {});
  const isOpen = ({ base }: { base: dto.RtcRoomBase }) => base.rtcRoomEndedAt === 0n;
  await expect.poll(() => [...server.world.rooms.values()].filter(isOpen).length).toBe(0);
  await call(ann, bob);
  await hangUp(ann);
  await areIdle();

  // Ann gives up just as Bob accepts.
  await call(ann, bob);
  server.interfere("rtcRoomJoin", { answerDelayMs: 2000, times: 1 });
  await bob.lab(({ calls }) => void calls.answer({ isAccepted: true }));
  await ann.lab(({ calls }) => calls.connected());
  await expect.poll(() => toast(bob)).toBe(undefined);
  await hangUp(ann);
  await expect.poll(() => toast(bob)).toBe("视频通话已结束");
  await areIdle();

  // Ann thinks better of it before it rings.
  await ann.lab(({ calls }, userId) => calls.begin(userId).then(calls.hangUp), bob.userId);

  await call(ann, bob);
  server.setSilent(true);
  await hangUp(ann);
  server.setSilent(false);
  await areIdle();

  // Nothing of it reaches the server, neither by the room's socket nor past it.
  await call(ann, bob);
  server.interfere("rtcRoomMemberInviteCancel", { lose: true, times: 1 });
  server.interfere("rtcRoomLeave", { lose: true, times: 2 });
  await hangUp(ann);
  server.cutSockets();
  await areIdle();

  Object.assign(server.world.settings, { callPatienceMs: 4000 });
  await call(ann, bob);
  await areIdle();
  expect(await toast(ann)).toBe("李四超时未接通");

  const { REJECT, CANCEL, TIMEOUT } = dto.RtcRoomEndReason;
  await expect.poll(endReasons).toEqual([REJECT, ...Array(10).fill(CANCEL), TIMEOUT]);
});

test("whoever thinks better of it while the server takes its time stays outside", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  const phones = [ann, bob, cat];
  await Promise.all(phones.map((phone) => begin(phone)));
  const call = (caller: Phone, called: Phone) =>
    caller.lab(({ calls }, userId) => calls.call(userId), called.userId);
  const accept = (phone: Phone) => phone.lab(({ calls }) => calls.answer({ isAccepted: true }));
  const roomOf = (phone: Phone) =>
    phone.lab(({ store }) => store.currentState().uiMeetingPage.rtcRoomId);
  const openRooms = () =>
    [...server.world.rooms.values()].filter(({ base }) => base.rtcRoomEndedAt === 0n);

  // Bob accepts and then refuses. The answer finds him in a meeting of his own.
  await call(ann, bob);
  server.interfere("rtcRoomJoin", { answerDelayMs: 4000, times: 1 });
  server.interfere("msgPushByUser", { delayMs: 1000, times: 1 }); // it would take the card away
  await bob.lab(({ calls }) => void calls.answer({ isAccepted: true }));
  await expect.poll(() => server.asked("rtcRoomJoin").length).toBe(1);
  await bob.lab(({ calls }) => calls.answer({ isAccepted: false }));
  const meetingId = await bob.lab(({ calls }) => calls.meetingStart());
  await ann.lab(({ calls }) => calls.idle());
  expect(await roomOf(bob)).toBe(meetingId);
  await expect.poll(() => openRooms().map(({ id }) => id)).toEqual([meetingId]);

  // Whoever leaves a meeting without a network is gone once they have one again.
  await ann.lab(({ calls }, id) => calls.meetingJoin(id), meetingId);
  const isAnnInside = () =>
    openRooms().some((room) => membersInside(room).some(({ user }) => user.id === ann.userId));
  expect(isAnnInside()).toBe(true);
  await server.suspend();
  await ann.lab(({ actions, store }) => store.emit(new actions.RtcRoomLeaveAction()));
  await expect.poll(() => ann.log.join()).toContain("rtcRoomLeave got no answer");
  await server.resume();
  await expect.poll(isAnnInside).toBe(false);
  await bob.lab(({ calls }) => calls.hangUp());

  // While the server opens a room for Ann's call, she takes another.
  server.interfere("rtcRoomCreate", { answerDelayMs: 12_000, times: 1 });
  await ann.lab(({ calls }, userId) => void calls.begin(userId), cat.userId);
  await expect.poll(() => server.asked("rtcRoomCreate").length).toBe(3);
  await call(bob, ann);
  await accept(ann);
  expect(openRooms().length, "the first room still waits").toBe(2);
  const callId = await roomOf(bob);
  await expect.poll(() => openRooms().map(({ id }) => id)).toEqual([callId]);
  expect(await roomOf(ann)).toBe(callId);
});
