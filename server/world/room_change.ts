/** What changes in calls and meetings, and who is told of it. */
import * as dto from "~/dto";
import type { Login } from "./login";
import type { Member } from "./member";
import type { MsgBody } from "./msg";
import { isOver, membersInside, needsPassword, type Room, type RoomMember } from "./room";
import type { World } from "./world";

/** Changes what belongs to the room itself. All who are inside learn it. */
export function changeRoom(
  world: World,
  room: Room,
  { base, info }: { base?: Partial<dto.RtcRoomBase>; info?: Partial<dto.RtcRoomInfo> },
): void {
  // Only the part that changes gets a new version. The info has to be replaced first, because the
  // password flag below is read from it.
  if (info) {
    room.info = dto.change(room.info, { ...info, rtcRoomInfoVersion: world.newVersion() });
  }
  // The flag in the base follows the password in the info. Setting a first password through `info`
  // alone turns it from false to true, so the base is renewed too, although no `base` was given.
  const isRoomPasswordRequired = needsPassword(room);
  if (base || isRoomPasswordRequired !== room.base.isRoomPasswordRequired) {
    const rtcRoomBaseVersion = world.newVersion();
    // The flag and the version stand after `...base`, so a caller's values can't override them.
    const changes = { ...base, isRoomPasswordRequired, rtcRoomBaseVersion };
    room.base = dto.change(room.base, changes);
  }
  const value = { rtcRoomId: room.id, rtcRoomBase: room.base, rtcRoomInfo: room.info };
  tellRoom(world, room, { case: "rtcRoomUpdateNotify", value });
}

export function changeMember(
  world: World,
  member: RoomMember,
  changes: Partial<dto.RtcRoomMemberBase>,
): void {
  const rtcRoomMemberBaseVersion = world.newVersion();
  // The base is replaced before the notice goes out, since `tellOfMember` sends whatever
  // `member.base` holds then.
  member.base = dto.change(member.base, { ...changes, rtcRoomMemberBaseVersion });
  tellOfMember(world, member);
}

export function setStatus(
  world: World,
  member: RoomMember,
  rtcRoomMemberStatus: dto.RtcRoomMemberStatus,
): void {
  // An answered or cancelled call must not run into its timeout later, so every change of status
  // ends the waiting first.
  clearTimeout(member.waiting);
  changeMember(world, member, { rtcRoomMemberStatus });
}

/**
 * Each member has a single timer, shared by ringing and by waiting for the device; a new wait
 * replaces the old one. `unref` keeps a pending timer from holding the process open.
 */
export function wait(world: World, member: RoomMember, run: () => void): void {
  clearTimeout(member.waiting);
  member.waiting = setTimeout(run, world.settings.callPatienceMs).unref();
}

export function addMember(
  world: World,
  room: Room,
  user: Member,
  base: Partial<dto.RtcRoomMemberBase>,
  login?: Login,
): RoomMember {
  const id = world.newId();
  // With a login this is a device, and its id doubles as its peer name. Without one it is a person
  // being called, and the peer name stays undefined.
  const member: RoomMember = {
    id,
    room,
    user,
    login,
    base: dto.make(dto.RtcRoomMemberBaseSchema, {
      rtcRoomMemberBaseVersion: world.newVersion(),
      rtcRoomMemberJoinedAt: world.nowMs(),
      rtcPeerName: login && id,
      userId: user.id,
      clientPlatform: login?.device.info.clientInfo.clientPlatform,
      ...base,
    } as dto.RtcRoomMemberBase),
    sent: new Map(),
  };
  // Entered before the notice, so a device that comes in as accepted is already inside and hears
  // of itself as well.
  room.members.set(id, member);
  tellOfMember(world, member);
  return member;
}

export function tellOfMember(
  world: World,
  { id, room, base }: RoomMember,
  to?: readonly RoomMember[],
): void {
  // `endRoom` marks the room as over before it cancels invitations, so those changes of status add
  // no messages to the room.
  if (isOver(room)) return; // they have all been told
  const value = { rtcRoomId: room.id, rtcRoomMemberId: id, rtcRoomMemberBase: base };
  // An undefined `to` falls back to the default in `tellRoom`: all who are inside.
  tellRoom(world, room, { case: "rtcRoomMemberUpdateNotify", value }, { to });
}

interface About {
  readonly sender?: RoomMember;
  /** By this the sender knows his own. */
  readonly rtcRoomSeqIdClient?: bigint;
  /** Not all who are inside, but these. */
  readonly to?: readonly RoomMember[];
}

/** Tells those who are inside, by a message that the room numbers. */
export function tellRoom(
  world: World,
  room: Room,
  body: MsgBody,
  { sender, rtcRoomSeqIdClient, to = membersInside(room) }: About = {},
): dto.RtcRoomMsg {
  // Numbers start at 1 and come from the length of `msgs`: after seven messages the next is 8.
  // Taking one out of the list would give a number twice.
  const msg = dto.make(dto.RtcRoomMsgSchema, {
    rtcRoomSeqId: BigInt(room.msgs.length + 1),
    rtcRoomSeqIdClient,
    rtcRoomMsgVersion: world.newVersion(),
    rtcRoomMsgType: dto.msgTypeOf(body.case),
    rtcRoomMsgStatus: dto.MsgStatus.VISIBLE,
    rtcRoomMsgContent: { body },
    rtcRoomMsgCreatedAt: world.nowMs(),
    rtcRoomSenderId: sender?.user.id,
    rtcRoomSenderMemberId: sender?.id,
  });
  // Kept even when `to` names only a few or nobody is inside, so the others may see a gap in the
  // numbers.
  room.msgs.push(msg);
  for (const member of to) world.roomsOutside.push(member, msg);
  return msg;
}
