/*
 * Creates, joins, changes, leaves and looks up rooms, and gives out the auth info a member needs
 * to connect. A room is found by id, with openRoomWithId for requests that need it to be still
 * running. Creating and joining yield a member, from whom the auth info is made, and that can
 * later be renewed for the same login. Changes are compared with the present state first, so that
 * only real differences are checked and applied.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { changedFields } from "../pick_fields";
import { Refusal } from "../refusal";
import type { Member } from "../world/member";
import {
  isMeeting,
  isOver,
  mayKnow,
  memberOf,
  membersInside,
  type Room,
  roomSeenBy,
} from "../world/room";
import { changeRoom } from "../world/room_change";
import {
  answerInvitation,
  authFor,
  createRoom,
  joinRoom,
  memberWithToken,
} from "../world/room_enter";
import { endRoom, leaveRoom } from "../world/room_leave";
import { checkVersion } from "../world/version";
import type { World } from "../world/world";

export const rtcRoomOperations = {
  /** The first request on the socket of a room. */
  rtcSignalEstablish({ roomMember }) {
    if (!roomMember) throw new Refusal("你不在此通话中");
    const rtcRoom = roomSeenBy(roomMember.room, roomMember);
    return { rtcRoom, rtcRoomMemberList: rtcRoom.rtcRoomMemberList };
  },

  rtcRoomCreate(caller, { rtcRoomType, rtcRoomName, chatId }) {
    const { world, me } = caller;
    // With a chat the caller must belong to it; without one the room has no chat.
    const { chat } = chatId ? world.membership(me, chatId) : {};
    const member = createRoom(world, caller, { rtcRoomType, rtcRoomName, chat });
    return { rtcRoomId: member.room.id, rtcAuthInfo: authFor(world, member) };
  },

  rtcRoomJoin(caller, { rtcRoomId, isAccepted, rtcRoomPasswordHash, invitationMsgId }) {
    const { world } = caller;
    const room = roomWithId(world, rtcRoomId);
    // An invitation is answered either way, accepted or declined, and needs no password. Where no
    // member results, the answer carries no auth info.
    const member = invitationMsgId
      ? answerInvitation(world, caller, room, { invitationMsgId, isAccepted })
      : joinRoom(world, caller, room, rtcRoomPasswordHash);
    return { rtcRoomId, rtcAuthInfo: member && authFor(world, member) };
  },

  /** Changes the name, the roles and the rules. An answer that got lost may be asked for once more. */
  rtcRoomUpdate({ world, me }, request) {
    const room = openRoomWithId(world, request.rtcRoomId);
    const { rtcRoomBase: asked, rtcRoomInfo: askedInfo } = request;
    // A part missing from the request counts as no change and is not compared with the room.
    // Otherwise only fields that differ are kept, which is what makes a repeat harmless: renaming
    // A to B a second time finds B already there, gives an empty object, and skips the checks of
    // version and role.
    const base = dto.isSet(request, "rtcRoomBase")
      ? changedFields(room.base, asked, "rtcRoomName", "hostId", "coHostIdList")
      : {};
    const info = dto.isSet(request, "rtcRoomInfo")
      ? changedFields(room.info, askedInfo, ...rules)
      : {};
    const [changesBase, changesInfo] = [base, info].map((each) => Object.keys(each).length > 0);
    // The two versions are checked apart, so a rename does not fail because the rules have changed
    // meanwhile.
    if (changesBase) checkVersion(asked.rtcRoomBaseVersion, room.base.rtcRoomBaseVersion);
    if (changesInfo) checkVersion(askedInfo.rtcRoomInfoVersion, room.info.rtcRoomInfoVersion);
    if (changesBase || changesInfo) {
      checkMayChange(room, me, base.hostId);
      // Spreading false adds nothing, so changeRoom gets only the parts that differ.
      const changes = { ...(changesBase && { base }), ...(changesInfo && { info }) };
      changeRoom(world, room, changes);
    }
    // Read from the room again, as the change gives it new versions.
    const { rtcRoomBaseVersion } = room.base;
    return { rtcRoomBaseVersion, rtcRoomInfoVersion: room.info.rtcRoomInfoVersion };
  },

  rtcTokenRefresh({ world, login }, { rtcAuthInfo }) {
    // An expired token is accepted here, since renewing it is the point, but only from the login
    // it belongs to.
    const member = memberWithToken(world, rtcAuthInfo.rtcAuthToken, { isExpiredFine: true });
    if (member.login !== login) throw new Refusal("你不在此通话中");
    return { rtcAuthInfo: authFor(world, member) };
  },

  rtcRoomLeave({ world, me, login }, { rtcRoomId, end, rtcRoomEndReason }) {
    const room = roomWithId(world, rtcRoomId);
    // Leaving a room that is over succeeds quietly, before the caller is looked up as a member.
    if (isOver(room)) return {};
    const member = memberOf(room, login);
    // In a plain call anyone inside may end it for all, in a meeting only the host. Asking to end
    // without that right is not refused; the caller just leaves.
    const mayEnd = !isMeeting(room) || room.base.hostId === me.id;
    if (end && mayEnd) endRoom(world, room, { by: me, reason: rtcRoomEndReason });
    else leaveRoom(world, member);
    return {};
  },

  // Rooms that are unknown, or that the caller may not know of, are left out. The member is
  // undefined when this login is not inside, and the room is then shown without one.
  rtcRoomGet: ({ world, me, login }, { itemList }) => ({
    rtcRoomList: itemList.flatMap(({ rtcRoomId }) => {
      const room = world.rooms.get(rtcRoomId);
      if (!room || !mayKnow(room, me)) return [];
      return roomSeenBy(
        room,
        membersInside(room).find((member) => member.login === login),
      );
    }),
  }),

  // Only meetings can be found by number, and they are shown as to someone without a member in
  // them.
  rtcRoomGetByNumberId: ({ world }, { rtcRoomNumberIdList }) => ({
    rtcRoomList: [...world.rooms.values()]
      .filter((room) => isMeeting(room) && rtcRoomNumberIdList.includes(room.base.rtcRoomNumberId))
      .map((room) => roomSeenBy(room)),
  }),
} satisfies Operations;

/**
 * The fields of the room info an update may touch; others in the request are ignored.
 */
const rules = [
  "rtcRoomPassword",
  "autoMute",
  "allowMicrophone",
  "allowCamera",
  "allowScreenShare",
  "allowRename",
  "allowChat",
] as const;

/** Only the host may. Whoever made the room can take that role back. */
function checkMayChange(room: Room, me: Member, newHostId?: string): void {
  const isInside = (id: string) => membersInside(room).some(({ user }) => user.id === id);
  const { hostId, rtcRoomCreateUserId } = room.base;
  // Say A made the room and B is host. A may change it if he is inside and the request names A as
  // the new host; a mere rename by A leaves newHostId undefined and is refused.
  const takesBack = me.id === rtcRoomCreateUserId && me.id === newHostId;
  if (!isInside(me.id) || (me.id !== hostId && !takesBack)) {
    throw new Refusal("仅主持人可以操作");
  }
  // Undefined means the host stays. A new one has to be inside, or the meeting would be led by
  // someone absent.
  if (newHostId !== undefined && !isInside(newHostId)) throw new Refusal("对方不在会议中");
}

/**
 * For requests that make no sense after the end. Leaving and reading the old chat use roomWithId
 * instead.
 */
export function openRoomWithId(world: World, rtcRoomId: string): Room {
  const room = roomWithId(world, rtcRoomId);
  if (isOver(room)) throw new Refusal("会议已结束", "roomEnded");
  return room;
}

export function roomWithId(world: World, rtcRoomId: string): Room {
  const room = world.rooms.get(rtcRoomId);
  if (room) return room;
  throw new Refusal("会议不存在");
}
