/** How people leave calls and meetings, and when these end. */
import * as dto from "~/dto";
import type { Login } from "./login";
import type { Member } from "./member";
import {
  cardOf,
  isCalled,
  isInside,
  isManager,
  isMeeting,
  isOver,
  membersInside,
  type Room,
  type RoomMember,
} from "./room";
import { changeRoom, setStatus, tellOfMember, wait } from "./room_change";
import { cancelInvitations } from "./room_ring";
import type { World } from "./world";

const { RTC_ROOM_MEMBER_STATUS_END: END } = dto.RtcRoomMemberStatus;

/** The device has a minute to connect, or is taken for gone. */
export function awaitDevice(world: World, member: RoomMember): void {
  if (isInside(member) && !isOver(member.room)) wait(world, member, () => leaveRoom(world, member));
}

/** A call of which only one is left ends with that, and every room when nobody is inside. */
export function leaveRoom(world: World, member: RoomMember, { isRemoved = false } = {}): void {
  if (!isInside(member)) return;
  const { room, user } = member;
  setStatus(world, member, END);
  // What the others are told doesn't reach who isn't inside any more.
  if (isRemoved) tellOfMember(world, member, [member]);
  world.roomsOutside.disconnect(member);
  const inside = membersInside(room).length;
  const expected = inside + [...room.members.values()].filter(isCalled).length;
  if (inside > 0 && (isMeeting(room) || expected > 1)) {
    ensureHost(world, room);
    return;
  }
  const hasTalked = [...room.members.values()].filter(({ login }) => login).length > 1;
  const { NORMAL, CANCEL } = dto.RtcRoomEndReason;
  endRoom(world, room, { by: user, reason: hasTalked ? NORMAL : CANCEL });
}

/** Whoever is removed can come back like anybody else. Until then he reads nothing of the room's chat. */
export function removeMember(world: World, member: RoomMember): void {
  if (!isInside(member)) return;
  const { room, user } = member;
  room.removed.add(user);
  const coHostIdList = room.base.coHostIdList.filter((id) => id !== user.id);
  if (coHostIdList.length < room.base.coHostIdList.length) {
    changeRoom(world, room, { base: { coHostIdList } });
  }
  leaveRoom(world, member, { isRemoved: true });
}

/** When the host has gone, a co-host follows, else whoever has been there for longest. */
function ensureHost(world: World, room: Room): void {
  const inside = membersInside(room).map(({ user }) => user);
  if (inside.some(({ id }) => id === room.base.hostId)) return;
  const heir = inside.find((user) => isManager(room, user)) ?? inside[0];
  if (!heir) return;
  const coHostIdList = room.base.coHostIdList.filter((id) => id !== heir.id);
  changeRoom(world, room, { base: { hostId: heir.id, coHostIdList } });
}

/** Takes a device out of all rooms. */
export function hangUp(world: World, login: Login): void {
  for (const room of world.rooms.values()) {
    for (const member of membersInside(room)) if (member.login === login) leaveRoom(world, member);
  }
}

export function endRoom(
  world: World,
  room: Room,
  { by, reason }: { by: Member; reason: dto.RtcRoomEndReason },
): void {
  if (isOver(room)) return;
  const base = {
    rtcRoomStatus: dto.RtcRoomStatus.RTC_ROOM_STATUS_END,
    rtcRoomEndUserId: by.id,
    rtcRoomEndedAt: world.nowMs(),
    rtcRoomEndReason: reason,
  };
  changeRoom(world, room, { base });
  cancelInvitations(world, room);
  for (const member of membersInside(room)) {
    clearTimeout(member.waiting);
    world.roomsOutside.disconnect(member);
  }
  // Who reads the chat later finds how it ended.
  for (const card of room.cards) {
    card.content = dto.make(dto.MsgContentSchema, { body: cardOf(room) });
  }
}
