import { reconnected, untilLoaded } from "~/actions/connected";
import { defaultApiClient, isServerRefusal, throwingApiClient } from "~/api";
import type { ApiClient } from "~/api/client";
import type { RequestOf } from "~/api/procedures";
import type * as dto from "~/dto";
import { openRoomClose } from "~/store/calls/open_room";
import { isCalled } from "~/store/calls/room_members";
import { isRoomLostWithMe } from "~/store/calls/room_roles";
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
  const { uiMeetingPage } = currentState();
  const { rtcRoomId, ws } = uiMeetingPage;
  if (!rtcRoomId) return;
  // First the requests, since the room's socket closes behind them. Where there is none they go the usual way.
  const calls = ws ?? defaultApiClient;
  const isRinging = currentState().uiGlobal.rtcRoomCallingModal !== undefined;
  const asked = isRinging
    ? openInvitations().map((each) => calls.rtcRoomMemberInviteCancel(each))
    : [];
  const request = { rtcRoomId, end, rtcRoomEndReason };
  const isOverForAll = end || isRoomLostWithMe(uiMeetingPage);
  const left = isOverForAll ? endForAll(request, ws) : calls.rtcRoomLeave(request);
  updateState(openRoomClose);
  await Promise.allSettled([...asked, left]); // the server misses who doesn't come back
  await entityCache.fetchRtcRooms([rtcRoomId], { force: true });
}

/**
 * The other phone would ring, or show a frozen picture, for a minute. What got lost is said again, also over
 * the next connection. Who only leaves a meeting isn't missed, and may be back in it by then.
 */
async function endForAll(request: RequestOf<"rtcRoomLeave">, ws?: ApiClient<never>) {
  const isHeard = (asked: Promise<unknown>) => asked.then(() => true, isServerRefusal);
  // A dead socket keeps its callers waiting for as long as it rings.
  const connection = reconnected().then(() => false);
  if (ws && (await Promise.race([isHeard(ws.rtcRoomLeave(request)), connection]))) return;
  await untilLoaded(() => isHeard(throwingApiClient.rtcRoomLeave(request)))();
}

function openInvitations() {
  const { rtcRoomMemberList: members = [] } = currentState().uiMeetingPage.meeting ?? {};
  return members.filter(isCalled).map(({ rtcRoomMemberBase: { invitationMsgId, userId } }) => {
    return { invitationMsgId, userIdList: [userId] };
  });
}
