/*
 * Holds calls through the page's own code instead of its buttons, and measures them with
 * `perceived`, which tells how many others a phone sees and hears. In the first test a third
 * person joins a talk of two, first with a wrong key and then with the right one, the server falls
 * silent, and people leave one by one. In the second a call is accepted while the caller is
 * offline.
 */
import { expect, test } from "./fixtures";
import { begin } from "./member";
import type { Phone } from "./phone";

const perceived = (phone: Phone) => phone.lab(({ calls }) => calls.perceived());
/**
 * With three in the room each phone perceives the two others, not itself.
 */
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
  // Whoever joins from now on gets this key, while Ann and Bob go on with the one they have. It is
  // put back before Cat is invited again.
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
  // Silence comes before the cut, so that no phone gets an answer when it tries to connect again
  // and all of them stay in `reconnecting` while the talk is checked.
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
  // Once Bob has left, Ann is alone, and her phone has to leave the room without her doing
  // anything.
  await ann.lab(({ member }) => member.until(({ uiMeetingPage }) => !uiMeetingPage.rtcRoomId));
  expect(await ann.lab(({ base }) => base.currentToast()?.message)).toBe("视频通话已结束");
});

test("whoever accepts while the caller has no network is heard as soon as that is back", async ({
  ann,
  bob,
}) => {
  await Promise.all([begin(ann), begin(bob)]);
  await ann.lab(({ calls }, userId) => calls.call(userId), bob.userId);
  await ann.context.setOffline(true);
  ann.server.cutSockets(ann.phoneNumber);
  // Bob accepts only after Ann's phone has noticed the loss, so his answer can't reach her before
  // the network is back.
  await ann.lab(({ calls }) => calls.reconnecting());
  await bob.lab(async ({ actions, calls, store }) => {
    await calls.answer({ isAccepted: true });
    await store.perform(new actions.RoomDeviceSwitchAction({ device: "microphone", on: true }));
  });
  await ann.context.setOffline(false);
  // Bob switches on the microphone but no camera, hence one heard and none seen.
  await expect.poll(() => perceived(ann)).toEqual({ seen: 0, heard: 1 });
});
