/** What whoever is in a room, or calls from one, asks of the server. */

import { reconnected, untilLoaded } from "~/actions/connected";
import { UserFetchAction } from "~/actions/records";
import { defaultApiClient, isServerRefusal, throwingApiClient } from "~/api";
import type { ApiClient } from "~/api/client";
import type { RequestOf } from "~/api/procedures";
import { grouped } from "~/base/grouped";
import { oneByOne } from "~/base/ordered";
import { Refusal } from "~/base/refusal";
import { translate } from "~/base/text";
import * as dto from "~/dto";
import { isRoomOpen, openRoomClose, updateUiMeetingPage } from "~/store/calls/open_room";
import { isRoomLostWithMe } from "~/store/calls/room_roles";
import { rtcInvitationRemove } from "~/store/calls/rtc_invitation";
import { entityCache, RtcRoomUsersLoadAction } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { currentState, emit, registerReducer, updateState } from "~/store/store";

/** Leaves the room that is open, at once: the server hears of it meanwhile. */
export class RtcRoomLeaveAction extends action<{
  /** For everybody. */
  end?: boolean;
  rtcRoomEndReason?: dto.RtcRoomEndReason;
}>() {}

/** The open room goes on in a small window above the pages, or fills the screen again. */
export class MeetingShrinkAction extends action<{ mini: boolean }>() {}

/** Calls others into the open room. Gives until when it rings at them. */
export class RtcRoomMemberInviteAction extends action<
  { userIdList: readonly string[] },
  dto.RtcRoomMemberInviteResp
>() {}
export class RtcRoomMemberInviteCancelAction extends action<{
  invitationMsgId: string;
  userIdList: readonly string[];
}>() {}
export class RtcRoomInvitationRemoveAction extends action<{ invitationMsgId: string }>() {}

/**
 * Rooms open one after the other, and each looks when its turn has come whether one is open. Otherwise
 * two quick taps would make two.
 */
export const roomInTurn = oneByOne();

export function rtcRoomReducersRegister() {
  registerReducer(RtcRoomLeaveAction, roomLeave);

  registerReducer(MeetingShrinkAction, ({ mini }) =>
    updateUiMeetingPage((page) => page.with({ meeting: page.meeting?.with({ mini }) })),
  );

  registerReducer(RtcRoomMemberInviteAction, ({ userIdList }) => {
    const { rtcRoomId } = currentState().uiMeetingPage;
    return roomCalls().rtcRoomMemberInvite({ rtcRoomId, userIdList, isUrgent: false });
  });

  registerReducer(RtcRoomMemberInviteCancelAction, async (invitation) => {
    await roomCalls().rtcRoomMemberInviteCancel(invitation);
  });

  registerReducer(RtcRoomInvitationRemoveAction, ({ invitationMsgId }) =>
    updateState((state) => rtcInvitationRemove(state, invitationMsgId)),
  );

  registerReducer(RtcRoomUsersLoadAction, ({ rtcRooms }) => {
    const chatIdsByUser = grouped(
      rtcRooms.flatMap(({ rtcRoomMemberList, rtcRoomBase }) =>
        rtcRoomMemberList.map(
          ({ rtcRoomMemberBase }) => [rtcRoomMemberBase.userId, rtcRoomBase.chatId] as const,
        ),
      ),
    );
    const userIds = [...chatIdsByUser.keys()].filter(Boolean);
    emit(new UserFetchAction({ userIds, chatIdsByUser }));
  });
}

/** Refuses whoever wants to begin with a room while one is open or rings. */
export function busyCheck(): void {
  if (!isRoomOpen(currentState())) return;
  throw new Refusal(
    translate("common.already_in_meeting", "你已在视频会议中，请先退出当前会议再加入"),
  );
}

/** The calls that go over the socket of the open room. Fails while there is none. */
export function roomCalls() {
  const { ws } = currentState().uiMeetingPage;
  if (ws) return ws;
  throw new Refusal();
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
  const { RTC_ROOM_MEMBER_STATUS_CALLING } = dto.RtcRoomMemberStatus;
  return members
    .map(({ rtcRoomMemberBase }) => rtcRoomMemberBase)
    .filter((member) => member.rtcRoomMemberStatus === RTC_ROOM_MEMBER_STATUS_CALLING)
    .map(({ invitationMsgId, userId }) => ({ invitationMsgId, userIdList: [userId] }));
}
