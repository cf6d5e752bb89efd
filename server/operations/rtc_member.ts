/*
 * Lists, invites, removes and renames the members of a call or meeting, and passes on requests to
 * switch devices. Handlers find the room, establish what the caller may do in it, and leave the
 * change and its announcement to the room helpers. A caller is looked up by login where he acts as
 * one device in the room, and by user where his role counts. Where the result of managerOf is not
 * used, it is called for its check alone.
 */
import type { Operations } from "../operation";
import { pickFields } from "../pick_fields";
import { Refusal } from "../refusal";
import { sliceOf } from "../world/paging";
import {
  isCalled,
  listedMembers,
  managerOf,
  memberOf,
  membersInside,
  type RoomMember,
  recordOf,
} from "../world/room";
import { changeMember, tellRoom } from "../world/room_change";
import { removeMember } from "../world/room_leave";
import { cancelInvitations, invite } from "../world/room_ring";
import { checkVersion } from "../world/version";
import { openRoomWithId, roomWithId } from "./rtc_room";

export const rtcMemberOperations = {
  rtcRoomMemberListGet({ world, login }, { rtcRoomId, ...page }) {
    // The end of a room is no reason to refuse here, as roomWithId does not look at it, unlike
    // openRoomWithId.
    const { room } = memberOf(roomWithId(world, rtcRoomId), login);
    const { items, paging } = sliceOf(listedMembers(room), page);
    return { rtcRoomMemberList: items.map(recordOf), ...paging };
  },

  rtcRoomMemberInvite({ world, login }, { rtcRoomId, userIdList }) {
    const room = openRoomWithId(world, rtcRoomId);
    // The ids become members before anyone is invited.
    const users = userIdList.map((id) => world.member(id));
    return invite(world, memberOf(room, login), users);
  },

  /** For whoever invited, and for the hosts. */
  rtcRoomMemberInviteCancel({ world, me }, { invitationMsgId, userIdList }) {
    const isMeant = (member: RoomMember) =>
      isCalled(member) &&
      member.base.invitationMsgId === invitationMsgId &&
      userIdList.includes(member.user.id);
    // The request names no room, so each one is searched for people still being called by this
    // invitation.
    for (const room of world.rooms.values()) {
      const called = [...room.members.values()].filter(isMeant);
      // The role is needed as soon as one of them was invited by somebody else. In a room without
      // a match the list is empty, so no role is asked for there.
      if (called.some(({ base }) => base.invitationOperatorId !== me.id)) managerOf(room, me);
      cancelInvitations(world, room, isMeant);
    }
    return {};
  },

  rtcRoomMemberRemove({ world, me }, { rtcRoomId, rtcRoomMemberIdList }) {
    const room = openRoomWithId(world, rtcRoomId);
    const { hostId } = room.base;
    managerOf(room, me);
    // Ids that are not in the room are skipped.
    const members = rtcRoomMemberIdList.flatMap((id) => room.members.get(id) ?? []);
    // Checked before the first removal, so a list with the host in it removes nobody, unless the
    // host himself asks.
    if (members.some(({ user }) => user.id === hostId) && me.id !== hostId) {
      throw new Refusal("不能移出主持人");
    }
    for (const member of members) removeMember(world, member);
    return {};
  },

  /** Asks someone, or all, to switch a device on, or has it switched off. */
  rtcRoomMemberShareInvite({ world, me }, request) {
    const { rtcRoomId, rtcRoomMemberId, isAll } = request;
    const room = openRoomWithId(world, rtcRoomId);
    const sender = managerOf(room, me);
    // The id of the room member counts, not that of the user, and isAll overrides it.
    const to = membersInside(room).filter(({ id }) => isAll || id === rtcRoomMemberId);
    if (to.length === 0) throw new Refusal("对方不在会议中");
    const value = pickFields(request, "rtcRoomId", "rtcRoomMemberId", "type", "isMute", "isAll");
    tellRoom(world, room, { case: "rtcRoomShareInvitation", value }, { sender, to });
    return {};
  },

  /** A new name in the room, for oneself or given by a host. */
  rtcRoomMemberUpdate({ world, me }, { rtcRoomId, rtcRoomMemberId, rtcRoomMemberBase }) {
    const room = openRoomWithId(world, rtcRoomId);
    const member = membersInside(room).find(({ id }) => id === rtcRoomMemberId);
    if (!member) throw new Refusal("对方不在会议中");
    // Renaming oneself is free only while allowRename is on; otherwise, and for anyone else's
    // name, the caller must be a manager.
    if (member.user !== me || !room.info.allowRename) managerOf(room, me);
    checkVersion(rtcRoomMemberBase.rtcRoomMemberBaseVersion, member.base.rtcRoomMemberBaseVersion);
    // Only the custom name is taken over, whatever else the request carries.
    changeMember(world, member, pickFields(rtcRoomMemberBase, "rtcRoomCustomName"));
    // Read after the change, so the caller gets the version he needs for his next update.
    return { rtcRoomMemberBaseVersion: member.base.rtcRoomMemberBaseVersion };
  },
} satisfies Operations;
