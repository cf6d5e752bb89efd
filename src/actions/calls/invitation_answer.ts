/** Calls and meetings that I am asked into: accepting one, and refusing. */
import { defaultApiClient, isServerRefusal, throwingApiClient } from "~/api";
import { Refusal } from "~/base/refusal";
import { translate } from "~/base/text";
import * as dto from "~/dto";
import { roomWishGiveUp } from "~/store/calls/open_room";
import { isMeeting } from "~/store/calls/room_kind";
import { rtcInvitationRemove } from "~/store/calls/rtc_invitation";
import { action } from "~/store/event_bus";
import { currentState, registerReducer, updateState } from "~/store/store";
import { endText } from "./room_end";
import { busyCheck, type RoomDevices, roomEnter, roomRequest } from "./room_enter";
import { roomLeave } from "./room_leave";

/** Accepts an invitation with these devices, or refuses it. */
export class RtcRoomInvitationAnswerAction extends action<{
  invitationMsgId: string;
  devices?: RoomDevices;
}>() {}

/** Asks no more. The server hears nothing of it. */
export class RtcRoomInvitationRemoveAction extends action<{ invitationMsgId: string }>() {}

const roomEndedCode = 40300002;
const callTakenBack = { end: true, rtcRoomEndReason: dto.RtcRoomEndReason.CANCEL };

export function invitationAnswerReducersRegister() {
  registerReducer(RtcRoomInvitationRemoveAction, ({ invitationMsgId }) =>
    updateState((state) => rtcInvitationRemove(state, invitationMsgId)),
  );

  registerReducer(RtcRoomInvitationAnswerAction, ({ invitationMsgId, devices }) =>
    devices ? invitationAccept(invitationMsgId, devices) : invitationReject(invitationMsgId),
  );
}

async function invitationAccept(invitationMsgId: string, devices: RoomDevices): Promise<void> {
  const invitation = invitationOf(invitationMsgId);
  if (!invitation) return; // it rings no longer
  const { rtcRoomId, rtcRoomBase, operatorId } = invitation;
  const { currentRtcRoom, rtcRoomCallingModal: ownCall } = currentState().uiGlobal;
  if (currentRtcRoom) busyCheck();
  // Two who call each other meet in the room of whose call is accepted. Any other call of mine is over.
  const isMutual = () =>
    ownCall?.userId === operatorId && currentState().uiMeetingPage.rtcRoomId === ownCall.rtcRoomId;
  if (!isMutual()) void roomLeave(callTakenBack);
  try {
    await roomRequest({
      origin: invitationMsgId,
      rtcRoomId,
      ask: async (isWanted) => {
        const request = { rtcRoomId, isAccepted: true, invitationMsgId };
        const join = () => throwingApiClient.rtcRoomJoin(request);
        const place = await join().catch((error) => {
          if (isServerRefusal(error) || !isWanted()) throw error;
          return join(); // when only the answer got lost, the caller believes me to be there
        });
        const isOwnFirst =
          ownCall && isMutual() && (await isAcceptedFirst(ownCall.rtcRoomId, rtcRoomId));
        if (!isOwnFirst) return place;
        void defaultApiClient.rtcRoomLeave({ rtcRoomId, ...callTakenBack });
        return undefined;
      },
      enter: (place) => {
        if (isMutual()) void roomLeave(callTakenBack);
        roomEnter(place, devices);
      },
    });
  } catch (error) {
    if (!isServerRefusal(error) || error.code !== roomEndedCode) throw error;
    updateState((state) => rtcInvitationRemove(state, invitationMsgId));
    if (isMutual()) return; // the other one has left their own call for mine
    throw new Refusal(
      isMeeting(rtcRoomBase)
        ? translate("pages.meeting.meeting_invitation_card.meeting_is_end", "会议已结束")
        : endText(rtcRoomBase),
    );
  }
}

/**
 * Two who call each other may also both accept. Each asks after accepting, so the second to accept knows of
 * both, and the first one of no earlier one: they come to the same room.
 */
async function isAcceptedFirst(rtcRoomId: string, otherId: string): Promise<boolean> {
  const itemList = [{ rtcRoomId }, { rtcRoomId: otherId }];
  const { rtcRoomList } = await throwingApiClient.rtcRoomGet({ itemList });
  const acceptedAt = (id: string) => {
    const room = rtcRoomList.find((room) => room.rtcRoomId === id);
    const visits = (room?.rtcRoomMemberList ?? [])
      .map(({ rtcRoomMemberBase }) => rtcRoomMemberBase)
      .filter(({ isCallingMember, userId }) => {
        return !isCallingMember && userId !== room?.rtcRoomBase.rtcRoomCreateUserId;
      });
    return Math.min(...visits.map(({ rtcRoomMemberJoinedAt }) => Number(rtcRoomMemberJoinedAt)));
  };
  const [own, other] = [acceptedAt(rtcRoomId), acceptedAt(otherId)];
  return own < other || (own === other && rtcRoomId < otherId);
}

/** The card goes at once: without a network it would cover the whole app. */
async function invitationReject(invitationMsgId: string): Promise<void> {
  const invitation = invitationOf(invitationMsgId);
  if (!invitation) return;
  updateState((state) =>
    roomWishGiveUp(rtcInvitationRemove(state, invitationMsgId), invitationMsgId),
  );
  const { rtcRoomId } = invitation;
  const request = { rtcRoomId, isAccepted: false, invitationMsgId };
  await defaultApiClient.rtcRoomJoin(request); // unheard, the caller's phone stops by itself
}

function invitationOf(msgId: string): dto.MsgRtcRoomInvitation | undefined {
  const { rtcRoomInvitationList } = currentState().uiGlobal;
  return rtcRoomInvitationList.find(({ invitationMsgId }) => invitationMsgId === msgId)?.invitation;
}
