/*
 * Tests that calls and meetings survive a lost connection, and that a phone finds out why one has
 * ended meanwhile. Going offline, cutting sockets and silencing the server are separate means,
 * combined according to what a phone may still notice. The order matters: a test waits until the
 * phone is reconnecting before it goes on, or the loss might not have been felt yet. What counts
 * as working is how many others a phone sees and hears.
 */
import { expect, test } from "./fixtures";
import { begin } from "./member";
import type { Phone } from "./phone";
import { reads } from "./toasts";

const perceived = (phone: Phone) => phone.lab(({ calls }) => calls.perceived());
/**
 * With three people in the room each one has two others.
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
    // Answering lets a phone in, and speaking is a step of its own, so both are needed before the
    // others perceive it.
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
  // The key is swapped in the server's room, so Cat is given another one than Ann and Bob already
  // use. She is in the room but perceives nobody, and Bob still counts Ann alone.
  room.e2eeKey = "another";
  await invite(cat);
  await accept(cat);
  expect(await perceived(cat)).toEqual({ seen: 0, heard: 0 });
  expect(await perceived(bob)).toEqual({ seen: 1, heard: 1 });
  await cat.lab(({ actions, store }) => store.perform(new actions.RtcRoomLeaveAction()));

  // With the right key back in place Cat is invited afresh, since she had to leave to be given it.
  room.e2eeKey = e2eeKey;
  await invite(cat);
  await accept(cat);
  for (const phone of phones) await expect.poll(() => perceived(phone)).toEqual(all);

  // Ann's token has lapsed, and at first she gets no other.
  await ann.lab(({ calls }) => calls.tokenLapse());
  server.interfere("rtcTokenRefresh", { fail: 50000000, times: 1 });
  // Silence comes before the cut, so that no phone can get back in at once. What is perceived
  // until the server speaks again has come without its help.
  server.setSilent(true);
  server.cutSockets();
  await Promise.all(phones.map((phone) => phone.lab(({ calls }) => calls.reconnecting())));
  for (const phone of phones) await expect.poll(() => perceived(phone)).toEqual(all);
  server.setSilent(false);
  await Promise.all(phones.map((phone) => phone.lab(({ calls }) => calls.connected())));
  // Makes sure that the lapsed token really led to a request, or the failure set above would have
  // tested nothing.
  expect(server.asked("rtcTokenRefresh")).not.toEqual([]);
  await cat.lab(({ actions, store }) => store.perform(new actions.RtcRoomLeaveAction()));
  await expect.poll(() => perceived(ann)).toEqual({ seen: 1, heard: 1 });

  await bob.lab(({ actions, store }) => store.perform(new actions.RtcRoomLeaveAction()));
  await reads(ann.page, "视频通话已结束");
});

test("whoever accepts while the caller has no network is heard as soon as that is back", async ({
  ann,
  bob,
}) => {
  await Promise.all([begin(ann), begin(bob)]);
  await ann.lab(({ calls }, userId) => calls.call(userId), bob.userId);
  await ann.context.setOffline(true);
  // Going offline doesn't close a socket that is already open, so the server has to cut it for the
  // phone to notice.
  ann.server.cutSockets(ann.phoneNumber);
  await ann.lab(({ calls }) => calls.reconnecting());
  await bob.lab(async ({ actions, calls, store }) => {
    await calls.answer({ isAccepted: true });
    // Only the microphone is switched on, hence one heard and none seen.
    await store.perform(new actions.RoomDeviceSwitchAction({ device: "microphone", on: true }));
  });
  await ann.context.setOffline(false);
  await expect.poll(() => perceived(ann)).toEqual({ seen: 0, heard: 1 });
});

test("a call outlives two short drops of the network, one right after the other", async ({
  server,
  ann,
  bob,
}) => {
  await Promise.all([begin(ann), begin(bob)]);
  await ann.lab(({ calls }, userId) => calls.call(userId), bob.userId);
  await bob.lab(async ({ actions, calls, store }) => {
    await calls.answer({ isAccepted: true });
    await store.perform(new actions.RoomDeviceSwitchAction({ device: "microphone", on: true }));
  });
  const annHears = () => expect.poll(() => perceived(ann)).toEqual({ seen: 0, heard: 1 });
  await annHears();
  await ann.context.setOffline(true);
  await ann.page.waitForTimeout(1000);
  await ann.context.setOffline(false); // her socket has outlived it
  // Whether the phone notices the first drop at all isn't certain. It gets half a second for that,
  // and the second drop follows either way.
  await ann.lab(({ calls }) =>
    Promise.race([calls.reconnecting(), new Promise<void>((resolve) => setTimeout(resolve, 500))]),
  );
  await ann.context.setOffline(true);
  // This time the socket is cut as well, so the phone has to connect anew.
  server.cutSockets(ann.phoneNumber);
  await ann.page.waitForTimeout(1000);
  await ann.context.setOffline(false);
  await ann.lab(({ calls }) => calls.connected());
  await annHears();
});

test("whoever leaves while their phone looks for the server asks for it nowhere else", async ({
  server,
  ann,
}) => {
  await begin(ann);
  await ann.lab(({ calls }) => calls.meetingStart());
  const asked: string[] = [];
  // Listening starts after the meeting has begun, so the requests that opened it aren't counted.
  ann.page.on("request", (request) => asked.push(request.url()));
  await ann.context.setOffline(true);
  server.cutSockets(ann.phoneNumber);
  await ann.lab(({ calls }) => calls.reconnecting());
  await ann.page.waitForTimeout(500); // its new socket waits for the network
  await ann.lab(({ calls }) => calls.hangUp());
  // Leaves time for a request that would come late, since the check below looks just once.
  await ann.page.waitForTimeout(500);
  expect(asked.filter((address) => address.includes("rtc-signal"))).toEqual([]);
});

test("whoever comes back to a meeting that is over for them reads why", async ({ server, bob }) => {
  await begin(bob);
  const host = server.as("13800138001");
  const end = (rtcRoomId: string) => host.rtcRoomLeave({ rtcRoomId, end: true });
  const remove = (rtcRoomId: string) => {
    const members = [...(server.world.rooms.get(rtcRoomId)?.members.values() ?? [])];
    // The server removes members by their own ids and not by user, so the ids that belong to Bob
    // are looked up in the room.
    const rtcRoomMemberIdList = members.flatMap(({ id, user }) =>
      user.id === bob.userId ? id : [],
    );
    return host.rtcRoomMemberRemove({ rtcRoomId, rtcRoomMemberIdList });
  };
  for (const [event, asleepMs, words] of [
    [end, 0, "视频会议已结束"],
    [remove, 0, "你被移出了视频会议"],
    // The server has taken the phone for gone, which is all that it can tell.
    [remove, 120_000, "连接已断开，请检查当前设备的网络设置"],
  ] as const) {
    const { rtcRoomId } = await host.rtcRoomCreate({ rtcRoomName: "周会" });
    await bob.lab(({ calls }, id) => calls.meetingJoin(id), rtcRoomId);
    // Bob's phone must not hear of the event while it happens. It has to learn the reason when it
    // comes back, so the server speaks again only after the event.
    server.setSilent(true);
    // Moves the page's clock forward as if the phone had slept. The page stays the same for all
    // rounds, and the first two add nothing, so the last one is ahead by just 120 seconds.
    await bob.page.evaluate((ms) => {
      const { now } = Date;
      Date.now = () => now() + ms;
    }, asleepMs);
    server.cutSockets(bob.phoneNumber);
    await event(rtcRoomId);
    server.setSilent(false);
    await reads(bob.page, words);
  }
});
