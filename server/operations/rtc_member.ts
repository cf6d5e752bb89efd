import type { Operations } from "../operation";
import { pickFields } from "../pick_fields";
import { Refusal } from "../refusal";
import { sliceOf } from "../world/paging";
import { isOver, memberOf, membersInside, recordOf } from "../world/room";
import { cancelInvitations, changeMember, invite } from "../world/rooms";
import { checkVersion } from "../world/version";
import { roomWithId } from "./rtc_room";

export const rtcMemberOperations = {
  rtcRoomMemberListGet({ world, login }, { rtcRoomId, ...page }) {
    const { room } = memberOf(roomWithId(world, rtcRoomId), login);
    const { items, paging } = sliceOf([...room.members.values()], page);
    return { rtcRoomMemberList: items.map(recordOf), ...paging };
  },

  rtcRoomMemberInvite({ world, login }, { rtcRoomId, userIdList }) {
    const room = roomWithId(world, rtcRoomId);
    if (isOver(room)) throw new Refusal("会议已结束", "roomEnded");
    const users = userIdList.map((id) => world.member(id));
    return invite(world, memberOf(room, login), users);
  },

  rtcRoomMemberInviteCancel({ world, me }, { invitationMsgId, userIdList }) {
    for (const room of world.rooms.values()) {
      if (!membersInside(room).some(({ user }) => user === me)) continue;
      cancelInvitations(
        world,
        room,
        ({ user, base }) =>
          base.invitationMsgId === invitationMsgId && userIdList.includes(user.id),
      );
    }
    return {};
  },

  /** A new name in the room, for oneself or given by the host. */
  rtcRoomMemberUpdate({ world, me, login }, { rtcRoomId, rtcRoomMemberId, rtcRoomMemberBase }) {
    const { room } = memberOf(roomWithId(world, rtcRoomId), login);
    const member = room.members.get(rtcRoomMemberId);
    if (!member || (member.user !== me && room.base.hostId !== me.id)) {
      throw new Refusal("无权修改");
    }
    checkVersion(rtcRoomMemberBase.rtcRoomMemberBaseVersion, member.base.rtcRoomMemberBaseVersion);
    changeMember(world, member, pickFields(rtcRoomMemberBase, "rtcRoomCustomName"));
    return { rtcRoomMemberBaseVersion: member.base.rtcRoomMemberBaseVersion };
  },
} satisfies Operations;
