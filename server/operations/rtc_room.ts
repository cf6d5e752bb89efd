import type { Operations } from "../operation";
import { Refusal } from "../refusal";
import {
  isMeeting,
  isOver,
  mayKnow,
  memberOf,
  membersInside,
  type Room,
  roomSeenBy,
} from "../world/room";
import {
  answerInvitation,
  authFor,
  createRoom,
  endRoom,
  joinRoom,
  leaveRoom,
  memberWithToken,
} from "../world/rooms";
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
    const { chat } = chatId ? world.membership(me, chatId) : {};
    const member = createRoom(world, caller, { rtcRoomType, rtcRoomName, chat });
    return { rtcRoomId: member.room.id, rtcAuthInfo: authFor(world, member) };
  },

  rtcRoomJoin(caller, { rtcRoomId, isAccepted, rtcRoomPasswordHash, invitationMsgId }) {
    const { world } = caller;
    const room = roomWithId(world, rtcRoomId);
    const member = invitationMsgId
      ? answerInvitation(world, caller, room, { invitationMsgId, isAccepted })
      : joinRoom(world, caller, room, rtcRoomPasswordHash);
    return { rtcRoomId, rtcAuthInfo: member && authFor(world, member) };
  },

  rtcTokenRefresh({ world, login }, { rtcAuthInfo }) {
    const member = memberWithToken(world, rtcAuthInfo.rtcAuthToken, { isExpiredFine: true });
    if (member.login !== login) throw new Refusal("你不在此通话中");
    return { rtcAuthInfo: authFor(world, member) };
  },

  rtcRoomLeave({ world, me, login }, { rtcRoomId, end, rtcRoomEndReason }) {
    const room = roomWithId(world, rtcRoomId);
    if (isOver(room)) return {};
    const member = memberOf(room, login);
    const mayEnd = !isMeeting(room) || room.base.hostId === me.id;
    if (end && mayEnd) endRoom(world, room, { by: me, reason: rtcRoomEndReason });
    else leaveRoom(world, member);
    return {};
  },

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

  rtcRoomGetByNumberId: ({ world }, { rtcRoomNumberIdList }) => ({
    rtcRoomList: [...world.rooms.values()]
      .filter((room) => isMeeting(room) && rtcRoomNumberIdList.includes(room.base.rtcRoomNumberId))
      .map((room) => roomSeenBy(room)),
  }),
} satisfies Operations;

export function roomWithId(world: World, rtcRoomId: string): Room {
  const room = world.rooms.get(rtcRoomId);
  if (room) return room;
  throw new Refusal("会议不存在");
}
