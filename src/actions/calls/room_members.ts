/** What hosts, and in part all members, can do about the people in the open room. */
import { versionedChange } from "~/actions/versioned_change";
import { Refusal } from "~/base/refusal";
import * as dto from "~/dto";
import { updateUiMeetingPage } from "~/store/calls/open_room";
import { roomMembersTake, roomTake, roomUpdateTake } from "~/store/calls/room_notices";
import type { RoomRoles } from "~/store/calls/room_roles";
import { action } from "~/store/event_bus";
import type { VamuxContextUiMeetingPageMeeting } from "~/store/records";
import { currentState, registerReducer } from "~/store/store";

/** Calls others into the open room. Gives until when it rings at them. */
export class RtcRoomMemberInviteAction extends action<
  { userIdList: readonly string[] },
  dto.RtcRoomMemberInviteResp
>() {}
export class RtcRoomMemberInviteCancelAction extends action<{
  invitationMsgId: string;
  userIdList: readonly string[];
}>() {}

/** Changes who leads the open room. */
export class RtcRoomRolesUpdateAction extends action<{
  rolesUpdate: (roles: RoomRoles) => Partial<RoomRoles>;
}>() {}

/** Gives someone another name in the open room; none for their own. */
export class RtcRoomMemberRenameAction extends action<{
  rtcRoomMemberId: string;
  rtcRoomCustomName: string;
}>() {}

export class RtcRoomMemberRemoveAction extends action<{ rtcRoomMemberId: string }>() {}

/** Has a device switched off, or asks for it to be switched on: someone's, or everybody's. */
export class RtcRoomMemberShareInviteAction extends action<{
  type: dto.RtcRoomShareType;
  isMute: boolean;
  rtcRoomMemberId?: string;
}>() {}

export function roomMembersReducersRegister() {
  registerReducer(RtcRoomMemberInviteAction, ({ userIdList }) => {
    const { rtcRoomId } = currentState().uiMeetingPage;
    return roomCalls().rtcRoomMemberInvite({ rtcRoomId, userIdList, isUrgent: false });
  });

  registerReducer(RtcRoomMemberInviteCancelAction, async (invitation) => {
    await roomCalls().rtcRoomMemberInviteCancel(invitation);
  });

  registerReducer(RtcRoomRolesUpdateAction, ({ rolesUpdate }) =>
    roomChange(async (rtcRoomId, { rtcRoomBase: before }) => {
      const changed = dto.change(before, rolesUpdate(before));
      const answer = await roomCalls().rtcRoomUpdate({ rtcRoomId, rtcRoomBase: changed });
      const { rtcRoomBaseVersion } = answer;
      const rtcRoomBase = dto.change(changed, { rtcRoomBaseVersion });
      const notice = dto.make(dto.MsgRtcRoomUpdateNotifySchema, { rtcRoomId, rtcRoomBase });
      updateUiMeetingPage((page) => roomUpdateTake(page, notice));
    }),
  );

  registerReducer(RtcRoomMemberRenameAction, ({ rtcRoomMemberId, rtcRoomCustomName }) =>
    roomChange(async (rtcRoomId, { rtcRoomMemberList }) => {
      const member = rtcRoomMemberList?.find((each) => each.rtcRoomMemberId === rtcRoomMemberId);
      if (!member) throw new Refusal();
      const rtcRoomMemberBase = dto.change(member.rtcRoomMemberBase, { rtcRoomCustomName });
      await roomCalls().rtcRoomMemberUpdate({ rtcRoomId, rtcRoomMemberId, rtcRoomMemberBase });
    }),
  );

  registerReducer(RtcRoomMemberRemoveAction, async ({ rtcRoomMemberId }) => {
    const rtcRoomMemberIdList = [rtcRoomMemberId];
    await roomCalls().rtcRoomMemberRemove({ rtcRoomId: openRoomId(), rtcRoomMemberIdList });
  });

  registerReducer(RtcRoomMemberShareInviteAction, async (asked) => {
    const isAll = asked.rtcRoomMemberId === undefined;
    await roomCalls().rtcRoomMemberShareInvite({ ...asked, rtcRoomId: openRoomId(), isAll });
  });
}

/** Each change is made on the room as the one before has left it, whenever the server tells of that. */
function roomChange(
  send: (rtcRoomId: string, meeting: VamuxContextUiMeetingPageMeeting) => Promise<void>,
): Promise<void> {
  const rtcRoomId = openRoomId();
  const sendNow = async () => {
    const { meeting } = currentState().uiMeetingPage;
    if (!meeting || openRoomId() !== rtcRoomId) throw new Refusal();
    await send(rtcRoomId, meeting);
  };
  const reload = async () => {
    const [room] = (await roomCalls().rtcRoomGet({ itemList: [{ rtcRoomId }] })).rtcRoomList;
    if (room) updateUiMeetingPage((page) => roomMembersTake(roomTake(page, room), room));
  };
  return versionedChange(`room ${rtcRoomId}`, sendNow, reload);
}

function openRoomId(): string {
  const { rtcRoomId } = currentState().uiMeetingPage;
  if (rtcRoomId) return rtcRoomId;
  throw new Refusal();
}

/** The calls that go over the socket of the open room. Fails while there is none. */
function roomCalls() {
  const { ws } = currentState().uiMeetingPage;
  if (ws) return ws;
  throw new Refusal();
}
