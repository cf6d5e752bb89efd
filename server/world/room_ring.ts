/** Who is called into a room, on all devices of theirs. */
import * as dto from "~/dto";
import { Refusal } from "../refusal";
import type { Member } from "./member";
import { isCalled, isInside, type Room, type RoomMember } from "./room";
import { addMember, setStatus, wait } from "./room_change";
import type { World } from "./world";

const {
  RTC_ROOM_MEMBER_STATUS_CALLING: CALLING,
  RTC_ROOM_MEMBER_STATUS_TIMEOUT: TIMEOUT,
  RTC_ROOM_MEMBER_STATUS_CANCELLED: CANCELLED,
} = dto.RtcRoomMemberStatus;

/** Rings on all devices of those who are neither inside nor called already. */
export function invite(world: World, operator: RoomMember, users: readonly Member[]) {
  const { room } = operator;
  // Entries that ended, timed out, or were rejected or cancelled don't count, so these people can
  // be called again.
  const here = [...room.members.values()].filter((member) => isInside(member) || isCalled(member));
  const invited = users.filter((user) => !here.some((member) => member.user === user));
  if (invited.length === 0) throw new Refusal("对方已在通话中或正在呼叫");

  // Ringing comes first because each entry below needs the id of the invitation. All who are
  // invited together share it, and `answerInvitation` finds the entry by user and id.
  const invitation = ring(world, room, operator.user, invited);
  for (const user of invited) {
    const called = addMember(world, room, user, {
      rtcRoomMemberStatus: CALLING,
      isCallingMember: true,
      invitationMsgId: invitation.invitationMsgId,
      invitationOperatorId: operator.user.id,
    });
    // Runs for as long as the invitation says it is valid. An answer or a cancellation goes
    // through `setStatus`, which stops it.
    wait(world, called, () => setStatus(world, called, TIMEOUT));
  }
  return invitation;
}

/**
 * Only sends the invitation and works out its end; the entries in the room and their timers are up
 * to the caller. With a patience of 60000 ms, one sent at 1000000 expires at 1060000.
 */
export function ring(world: World, room: Room, operator: Member, invited: readonly Member[]) {
  const invitationExpiresAt = BigInt(world.now() + world.settings.callPatienceMs);
  const value = {
    rtcRoomId: room.id,
    rtcRoomBase: room.base,
    userIdList: invited.map(({ id }) => id),
    invitationExpiresAt,
    operatorId: operator.id,
  };
  const about = { senderId: operator.id };
  const invitationMsgId = world.notify(invited, { case: "rtcRoomInvitation", value }, about);
  return { invitationMsgId, invitationExpiresAt };
}

/** Those who haven't answered yet ring no longer. */
export function cancelInvitations(
  world: World,
  room: Room,
  isMeant: (called: RoomMember) => boolean = () => true,
): void {
  // `isMeant` narrows this to some of those still ringing; by default all are meant.
  const called = [...room.members.values()].filter((member) => isCalled(member) && isMeant(member));
  for (const member of called) {
    // This also stops the timer, so a cancelled call can't turn into a timed-out one.
    setStatus(world, member, CANCELLED);
    const { invitationMsgId } = member.base;
    const value = { invitationMsgId, userIdList: [member.user.id] };
    // Goes to the person directly, since someone who is only called isn't inside and gets none of
    // the room's messages.
    world.notify([member.user], { case: "rtcRoomInvitationCancel", value });
  }
}

/** All devices of the member learn that one of them has answered, and the history of calls notes it. */
export function joinConfirm(
  world: World,
  me: Member,
  { id: rtcRoomId, base: rtcRoomBase }: Room,
  answer: { isAccepted: boolean; invitationMsgId?: string },
): void {
  // `invitationMsgId` is there only when an invitation was answered; `joinRoom` passes just
  // `isAccepted`.
  const value = { rtcRoomId, rtcRoomBase, ...answer };
  world.notify([me], { case: "rtcRoomJoinConfirm", value });
}
