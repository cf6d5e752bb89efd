/*
 * Plays meetings through one running server, with people who call operations and listen over
 * sockets of their own. The server outlives the single test, while the setup before a test lets
 * Ann open a fresh room. The others come in through `join`, which fills `devices` and `ids`.
 * Results are checked from three sides: the answers, the server's own state behind `room`, and
 * what `heard` finds among the messages a device got.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { passwordHash } from "~/base/digest";
import * as dto from "~/dto";
import type { ActingMember } from "./acting_member";
import { type LocalServer, startServer } from "./index";
import { changeRoom, type RoomChanges } from "./testing/change_room";
import { TestClient } from "./testing/client";
import { msgWith, textMsg } from "./testing/messages";

/**
 * The server gets this as a setting. The test that drops the host waits up to five times as long,
 * 5000 ms, for the role to move.
 */
const callPatienceMs = 1000;

type Name = "ann" | "bob" | "cat" | "dan";

let server: LocalServer;
let people: Record<Name, ActingMember>;
/** Those who are in the meeting: their devices, and their ids there. */
let devices: Record<Name, TestClient>;
let ids: Record<Name, string>;
/** Ann has opened a meeting. */
let rtcRoomId: string;

beforeAll(async () => {
  server = await startServer({ log: () => {}, settings: { callPatienceMs } });
});
afterAll(() => server.stop());

beforeEach(async () => {
  const [ann, bob, cat, dan] = ["1", "2", "3", "4"].map((n) => server.as(`1380013800${n}`));
  people = { ann, bob, cat, dan } as typeof people;
  [devices, ids] = [{} as typeof devices, {} as typeof ids];
  const { rtcAuthInfo } = await people.ann.rtcRoomCreate({ rtcRoomName: "周会" });
  rtcRoomId = rtcAuthInfo.rtcRoomId;
  await connect("ann", rtcAuthInfo);
});

async function connect(name: Name, rtcAuthInfo: dto.RtcAuthInfo): Promise<void> {
  devices[name] = new TestClient(server.url);
  ids[name] = rtcAuthInfo.rtcRoomMemberId;
  await devices[name].connectToRoom(rtcAuthInfo);
}

async function join(name: Name, password = ""): Promise<void> {
  // The hash is made with the algorithm and salt that the server names in this answer. A refused
  // join throws before `connect` starts, so the person's former device and id stay in place.
  const hashing = await people[name].clientInit({});
  const { rtcRoomPasswordHashAlgorithm, rtcRoomPasswordHashSalt } = hashing;
  const rtcRoomPasswordHash =
    password &&
    (await passwordHash(password, rtcRoomPasswordHashAlgorithm, rtcRoomPasswordHashSalt));
  const request = { rtcRoomId, isAccepted: true, rtcRoomPasswordHash };
  await connect(name, (await people[name].rtcRoomJoin(request)).rtcAuthInfo);
}

const idsOf = (...names: Name[]) => names.map((name) => people[name].userId);
/**
 * This is the server's own object, not a copy. To compare with an earlier state, spread it first,
 * as the test of the roles does.
 */
const room = () => {
  const found = server.world.rooms.get(rtcRoomId);
  if (!found) throw new Error("there is no such room");
  return found;
};

/**
 * The default for `held` is read at the moment of the call. Passing an older copy plays a device
 * that hasn't heard of the latest change.
 */
const update = (name: Name, changes: RoomChanges, held = room()) =>
  changeRoom(server, people[name], rtcRoomId, changes, held);

/** The contents of one kind that reached someone in the room. */
const heard = <Kind extends dto.MsgKind>(name: Name, kind: Kind) =>
  devices[name].roomMsgs.flatMap(({ rtcRoomMsgContent: { body } }) =>
    body.case === kind ? [body.value as dto.MsgContents[Kind]] : [],
  );

test("a meeting is found by its number and its link, and strangers need its password", async () => {
  await update("ann", { info: { rtcRoomPassword: "2468" } });
  const { rtcRoomNumberId } = room().base;
  const request = { rtcRoomNumberIdList: [rtcRoomNumberId] };
  const [found] = (await people.cat.rtcRoomGetByNumberId(request)).rtcRoomList;
  expect(found).toMatchObject({
    rtcRoomId,
    rtcRoomBase: { isRoomPasswordRequired: true },
    rtcRoomInfo: { rtcRoomPassword: "" },
  });
  const link = `${server.url}${found?.rtcRoomJoinUrl}`;
  const followed = async () => (await fetch(link, { method: "POST" })).json();
  const content = { rtc_room_number_id: rtcRoomNumberId };
  expect(await followed()).toEqual({
    code: 0,
    data: { content_type: "RTC_ROOM_JOIN_URL", content },
  });

  await expect(join("cat")).rejects.toThrow("密码错误");
  await expect(join("cat", "1357")).rejects.toThrow("密码错误");
  await join("cat", "2468");

  // Only whoever could come in himself can let others in by a card.
  const { chat } = await people.bob.privateCreateOrGet({ userId: people.dan.userId });
  const card = msgWith({ case: "rtcRoomCard", value: { rtcRoomId } });
  await expect(people.bob.msgSend({ chatId: chat.chatId, ...card })).rejects.toThrow("无权");
  // Dan has to be turned away once more here. Otherwise his join further down could be owed to
  // Bob's refused card instead of Cat's.
  await expect(join("dan")).rejects.toThrow("密码错误");
  const shared = await people.cat.privateCreateOrGet({ userId: people.dan.userId });
  await people.cat.msgSend({ chatId: shared.chat.chatId, ...card });
  await join("dan");

  await people.ann.rtcRoomLeave({ rtcRoomId, end: true });
  expect(await followed()).toEqual({ code: 1, msg: "会议已结束" });
});

test("of two changes of roles at once the second must be made on top of the first", async () => {
  await Promise.all([join("bob"), join("cat")]);
  const before = { ...room() };
  const [first, second] = await Promise.allSettled([
    update("ann", { base: { coHostIdList: idsOf("bob") } }, before),
    update("ann", { base: { coHostIdList: idsOf("cat") } }, before),
  ]);
  expect(first.status).toBe("fulfilled");
  expect(second).toMatchObject({ reason: { code: 40000010 } });

  // The first change again, on the same outdated state. It asks for what already holds, so it must
  // succeed and leave the version alone, unlike the second, which wanted something else.
  const again = await update("ann", { base: { coHostIdList: idsOf("bob") } }, before);
  expect(again.rtcRoomBaseVersion, "its answer got lost").toBe(room().base.rtcRoomBaseVersion);
  // Between this copy and its use only `info` changes. The update of `base` must still pass, so
  // the two go stale independently.
  const held = { ...room() };
  await update("ann", { info: { allowRename: false } });
  await update("ann", { base: { coHostIdList: idsOf("bob", "cat") } }, held);
  await vi.waitFor(() => {
    const coHostIdList = idsOf("bob", "cat");
    expect(heard("cat", "rtcRoomUpdateNotify").at(-1)).toMatchObject({
      rtcRoomBase: { coHostIdList },
    });
  });
});

const rename = (me: ActingMember, whom: Name) => {
  const rtcRoomMemberId = ids[whom];
  const base = room().members.get(rtcRoomMemberId)?.base;
  if (!base) throw new Error(`${whom} isn't there`);
  const rtcRoomMemberBase = dto.change(base, { rtcRoomCustomName: "记录员" });
  return me.rtcRoomMemberUpdate({ rtcRoomId, rtcRoomMemberId, rtcRoomMemberBase });
};

test.each<[string, string, (me: ActingMember, name: Name) => Promise<unknown>]>([
  ["rename themselves", "cat bob ann", (me, name) => rename(me, name)],
  ["rename others", "bob ann", (me) => rename(me, "dan")],
  [
    "mute all",
    "bob ann",
    (me) => me.rtcRoomMemberShareInvite({ rtcRoomId, isMute: true, isAll: true }),
  ],
  [
    "cancel Ann's call",
    "bob ann",
    (me) => {
      const called = [...room().members.values()].find(({ base }) => base.isCallingMember);
      const invitationMsgId = called?.base.invitationMsgId;
      return me.rtcRoomMemberInviteCancel({ invitationMsgId, userIdList: [called?.user.id ?? ""] });
    },
  ],
  [
    "remove others",
    "bob ann",
    (me) => me.rtcRoomMemberRemove({ rtcRoomId, rtcRoomMemberIdList: [ids.dan] }),
  ],
  [
    "remove the host",
    "ann",
    (me) => me.rtcRoomMemberRemove({ rtcRoomId, rtcRoomMemberIdList: [ids.ann] }),
  ],
  ["take the host's place", "ann", (_, name) => update(name, { base: { hostId: idsOf(name)[0] } })],
  ["pass it on", "ann", (_, name) => update(name, { base: { hostId: people.dan.userId } })],
])("of member, co-host and host these may %s: %s", async (_, expected, act) => {
  // The three then try in turn in one room, so a later one meets what an earlier one did: Bob has
  // already removed Dan when Ann removes him, and she must not be refused for it.
  await Promise.all([join("bob"), join("cat"), join("dan")]);
  await update("ann", { base: { coHostIdList: idsOf("bob") } });
  await people.ann.rtcRoomMemberInvite({
    rtcRoomId,
    userIdList: [server.as("13800138005").userId],
  });
  const able: Name[] = [];
  for (const name of ["cat", "bob", "ann"] as const) {
    // Just a `Refusal` counts as not being allowed. Another error fails the expectation, and with
    // it the test, so a crash can't pass for a missing right.
    await act(people[name], name).then(
      () => able.push(name),
      (refusal) => expect(refusal).toMatchObject({ name: "Refusal" }),
    );
  }
  expect(able.join(" ")).toBe(expected);
});

test("whoever is muted or removed hears of it, and reads no more of the chat", async () => {
  await Promise.all([join("bob"), join("cat")]);
  const rtcRoomMemberId = ids.cat;
  await people.ann.rtcRoomMemberShareInvite({ rtcRoomId, rtcRoomMemberId, isMute: true });
  await people.ann.rtcRoomMemberRemove({ rtcRoomId, rtcRoomMemberIdList: [rtcRoomMemberId] });

  const rtcRoomMemberStatus = dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_END;
  const notice = { rtcRoomMemberId, rtcRoomMemberBase: { rtcRoomMemberStatus } };
  for (const name of ["bob", "cat"] as const) {
    await vi.waitFor(() =>
      expect(heard(name, "rtcRoomMemberUpdateNotify").at(-1)).toMatchObject(notice),
    );
  }
  // No waiting here: the mute came before the removal, whose notice has arrived by now. This leans
  // on messages arriving in order, and it also gives Bob's empty list its meaning.
  expect(heard("cat", "rtcRoomShareInvitation")).toMatchObject([{ rtcRoomMemberId, isMute: true }]);
  expect(heard("bob", "rtcRoomShareInvitation")).toEqual([]);

  await expect(people.cat.rtcRoomMsgPull({ rtcRoomId })).rejects.toThrow("未参加");
  await join("cat");
  await people.cat.rtcRoomMsgPull({ rtcRoomId });
});

test("a meeting goes on without its host, who can take the role back", async () => {
  // Cat has to come before Bob. When the role then goes to Bob, it is for being co-host and not
  // for having come earlier.
  await join("cat");
  await join("bob");
  await update("ann", { base: { coHostIdList: idsOf("bob") } });
  // The socket drops without a leave, so the test has to wait for the role to move. When Bob
  // leaves outright below, Cat must be host as soon as the answer is there.
  await devices.ann.disconnect();
  await vi.waitFor(() => expect(room().base.hostId).toBe(people.bob.userId), {
    timeout: 5 * callPatienceMs,
  });
  await people.bob.rtcRoomLeave({ rtcRoomId });
  expect(room().base).toMatchObject({ hostId: people.cat.userId, rtcRoomEndedAt: 0n });

  await join("ann");
  // Cat is host at this point, yet Ann, who opened the meeting, gets the role by naming herself.
  // The table above denies that to Bob and Cat.
  await update("ann", { base: { hostId: people.ann.userId } });
  // Having lost the role, Cat just leaves: `end` must have no effect from someone who isn't host.
  await people.cat.rtcRoomLeave({ rtcRoomId, end: true });
  expect(room().base).toMatchObject({ hostId: people.ann.userId, rtcRoomEndedAt: 0n });
});

const say = (name: Name, text: string, rtcRoomSeqIdClient: bigint) => {
  const { msgType: rtcRoomMsgType, msgContent: rtcRoomMsgContent } = textMsg(text);
  const msg = { rtcRoomSeqIdClient, rtcRoomMsgType, rtcRoomMsgContent };
  return people[name].rtcRoomMsgSend({ rtcRoomId, ...msg });
};
const texts = (msgs: readonly dto.RtcRoomMsg[]) =>
  msgs.flatMap(({ rtcRoomMsgContent: { body } }) =>
    body.case === "text" ? body.value.content : [],
  );

test("all read the chat in the same order, and page by page when the meeting is over", async () => {
  await join("bob");
  // Both use 1 as their own number, so these count per sender. The server's numbers must follow
  // the order of sending.
  const [first, second] = await Promise.all([say("ann", "一", 1n), say("bob", "二", 1n)]);
  expect(second.rtcRoomSeqId).toBeGreaterThan(first.rtcRoomSeqId);
  // The same number from the same sender must bring back the first message instead of making a
  // second. The wait below would show a double, as it expects exactly three texts.
  expect(await say("ann", "一", 1n), "the answer got lost").toEqual(first);
  await join("cat");
  await say("cat", "三", 2n);
  for (const name of ["ann", "bob"] as const) {
    await vi.waitFor(() => expect(texts(devices[name].roomMsgs)).toEqual(["一", "二", "三"]));
  }
  await update("ann", { info: { allowChat: false } });
  await expect(say("bob", "四", 3n)).rejects.toThrow("仅主持人");
  await say("ann", "五", 4n);
  await people.ann.rtcRoomLeave({ rtcRoomId, end: true });
  await expect(say("ann", "六", 5n)).rejects.toMatchObject({ code: 40300002 });

  const { LATEST, OLDER } = dto.PullDirection;
  // Pages run from new to old, and the message at the given number isn't repeated: with a limit of
  // 2, 五 and 三 come first, then, starting from 三, 二 and 一, after which nothing is left.
  const page = (direction: dto.PullDirection, rtcRoomSeqIdBegin?: bigint) =>
    people.bob.rtcRoomMsgPull({ rtcRoomId, direction, rtcRoomSeqIdBegin, limit: 2n });
  const newest = await page(LATEST);
  expect(texts(newest.rtcRoomMsgList)).toEqual(["五", "三"]);
  const older = await page(OLDER, newest.rtcRoomMsgList.at(-1)?.rtcRoomSeqId);
  expect(texts(older.rtcRoomMsgList)).toEqual(["二", "一"]);
  expect([newest.hasMore, older.hasMore]).toEqual([true, false]);
  await expect(people.dan.rtcRoomMsgPull({ rtcRoomId })).rejects.toThrow("未参加");
});
