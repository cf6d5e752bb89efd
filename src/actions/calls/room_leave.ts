import { reconnected, untilLoaded } from "~/actions/connected";
import { defaultApiClient, isServerRefusal, throwingApiClient } from "~/api";
import type { ApiClient } from "~/api/client";
import type { RequestOf } from "~/api/procedures";
import type * as dto from "~/dto";
import { isRoomMine, openRoomClose } from "~/store/calls/open_room";
import { isCalled } from "~/store/calls/room_members";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { currentState, registerReducer, updateState } from "~/store/store";

/** Leaves the room that is open, at once: the server hears of it meanwhile. */
export class RtcRoomLeaveAction extends action<{
  /** For everybody. */
  end?: boolean;
  rtcRoomEndReason?: dto.RtcRoomEndReason;
}>() {}

export function roomLeaveReducersRegister() {
  registerReducer(RtcRoomLeaveAction, roomLeave);
}

export async function roomLeave({
  end = false,
  rtcRoomEndReason,
}: Partial<RtcRoomLeaveAction> = {}): Promise<void> {
  const { rtcRoomId, ws } = currentState().uiMeetingPage;
  if (!rtcRoomId) return;
  const ringing = currentState().uiGlobal.rtcRoomCallingModal ? openInvitations() : [];
  updateState(openRoomClose);
  // The room's socket closes behind what is asked in this turn. Where there is none it goes the usual way.
  const calls = ws ?? defaultApiClient;
  void Promise.allSettled(ringing.map((each) => calls.rtcRoomMemberInviteCancel(each)));
  await leaveTell({ rtcRoomId, end, rtcRoomEndReason }, ws);
}

/** Leaves a room that has let this phone in too late, or for nothing. Where nobody else is, it ends with that. */
export function roomStayOut(rtcRoomId: string): Promise<void> {
  return leaveTell({ rtcRoomId });
}

/**
 * The other phone would ring, or show a frozen picture, for a minute. So what got lost is said again, also over
 * the next connection, unless I am back by then.
 */
async function leaveTell(
  request: RequestOf<"rtcRoomLeave"> & { rtcRoomId: string },
  ws?: ApiClient<never>,
): Promise<void> {
  const { rtcRoomId } = request;
  const isHeard = (asked: Promise<unknown>) => asked.then(() => true, isServerRefusal);
  const isBack = () => isRoomMine(currentState(), rtcRoomId);
  // A dead socket keeps its callers waiting for as long as it rings.
  const connection = reconnected().then(() => false);
  if (!ws || !(await Promise.race([isHeard(ws.rtcRoomLeave(request)), connection]))) {
    await untilLoaded(async () => isBack() || isHeard(throwingApiClient.rtcRoomLeave(request)))();
  }
  await entityCache.fetchRtcRooms([rtcRoomId], { force: true });
}

function openInvitations() {
  const { rtcRoomMemberList: members = [] } = currentState().uiMeetingPage.meeting ?? {};
  return members.filter(isCalled).map(({ rtcRoomMemberBase: { invitationMsgId, userId } }) => {
    return { invitationMsgId, userIdList: [userId] };
  });
}
