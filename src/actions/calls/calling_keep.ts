/** A call of mine rings at the other one, and ends or goes on with what they do, whatever pages show. */

import { isServerRefusal } from "~/api";
import type { ApiClient } from "~/api/client";
import { serverNowMs, whenPassed } from "~/base/clock";
import { logInfo } from "~/base/log";
import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import * as dto from "~/dto";
import { isVideoCall } from "~/store/calls/room_kind";
import { userDisplayName } from "~/store/entries/display_name";
import { getUser } from "~/store/entries/lookup";
import type { UiRtcRoomCallingModal, VamuxContext } from "~/store/records";
import { currentState, emit } from "~/store/store";
import { sessionEffect, storeEffect } from "~/store/store_effect";
import { RtcRoomCallingModalEnterAction } from "./call_start";
import { RtcRoomLeaveAction } from "./room_leave";

/**
 * Runs one outgoing call for as long as the calling modal stands in the state. Each open socket
 * may send the invitation, while the member list tells what the other one does with it. A timer, a
 * refusal by the server and that answer all lead to the same ending, which works once per call.
 * Acceptance alone goes on into the room.
 */
const {
  RTC_ROOM_MEMBER_STATUS_CALLING: CALLING,
  RTC_ROOM_MEMBER_STATUS_TIMEOUT: TIMEOUT,
  RTC_ROOM_MEMBER_STATUS_ACCEPTED: ACCEPTED,
  RTC_ROOM_MEMBER_STATUS_REJECTED: REJECTED,
} = dto.RtcRoomMemberStatus;

/** Nobody rings for longer when the server doesn't say until when. */
const PATIENCE_MS = 60_000;

export function callingKeep(): void {
  sessionEffect(callOf, (call) => call && ring(call));
}

const callOf = ({ uiGlobal }: VamuxContext) => uiGlobal.rtcRoomCallingModal;

/** What has become of the invitation; nothing when the other one isn't invited. */
function answerOf({ uiMeetingPage, uiGlobal }: VamuxContext): dto.RtcRoomMemberStatus | undefined {
  const statuses = uiMeetingPage.meeting?.rtcRoomMemberList
    ?.filter(({ rtcRoomMemberBase }) => {
      return rtcRoomMemberBase.userId === uiGlobal.rtcRoomCallingModal?.userId;
    })
    .map(({ rtcRoomMemberBase }) => rtcRoomMemberBase.rtcRoomMemberStatus);
  // One user may have several entries: an acceptance anywhere wins, otherwise the last entry
  // counts. So REJECTED then CALLING gives CALLING, and ACCEPTED then REJECTED still gives
  // ACCEPTED.
  return statuses?.includes(ACCEPTED) ? ACCEPTED : statuses?.at(-1);
}

function ring(call: UiRtcRoomCallingModal): () => void {
  let isOver = false;
  let hasRung = false;
  let stopWaiting = () => {};

  const end = (rtcRoomEndReason: dto.RtcRoomEndReason, notice: string) => {
    if (isOver) return;
    // Set before the leave is emitted, so whatever comes later can't leave or show a toast again.
    isOver = true;
    emit(new RtcRoomLeaveAction({ end: true, rtcRoomEndReason }));
    showErrorToast(notice);
  };
  const endUnanswered = () => end(dto.RtcRoomEndReason.TIMEOUT, noAnswerText(call));

  const ringUntil = (momentMs: number) => {
    stopWaiting();
    // An invitation answered after the end must not start a timer that nobody would stop.
    if (!isOver) stopWaiting = whenPassed(momentMs, endUnanswered);
  };

  const invite = async (ws: ApiClient<never>) => {
    const { rtcRoomId, userId } = call;
    // Set before asking, so the ringing ends even if no answer comes; the server's own moment then
    // replaces it.
    ringUntil(serverNowMs() + PATIENCE_MS);
    try {
      const invited = { rtcRoomId, userIdList: [userId], isUrgent: false };
      const { invitationExpiresAt } = await ws.rtcRoomMemberInvite(invited);
      ringUntil(Number(invitationExpiresAt));
    } catch (error) {
      if (isServerRefusal(error)) end(dto.RtcRoomEndReason.CANCEL, error.msg);
      else logInfo("the invitation got no answer"); // the room's next socket tells whether it came
    }
  };

  const stopInviting = storeEffect(
    ({ uiMeetingPage }) => uiMeetingPage.ws,
    (ws) => {
      // A new socket invites again only while the other one isn't listed, so a mere reconnection
      // doesn't repeat an invitation that came through.
      if (ws && answerOf(currentState()) === undefined) void invite(ws);
    },
  );
  const stopFollowing = storeEffect(answerOf, (answer) => {
    if (answer === ACCEPTED) emit(new RtcRoomCallingModalEnterAction());
    else if (answer === TIMEOUT) endUnanswered();
    else if (answer === REJECTED || (hasRung && answer === undefined)) {
      end(dto.RtcRoomEndReason.REJECT, refusalText(call));
    }
    hasRung ||= answer === CALLING;
  });
  return () => {
    // Comes first for an invitation still under way: its late answer or refusal then changes
    // nothing.
    isOver = true;
    stopWaiting();
    stopInviting();
    stopFollowing();
  };
}

function nameOf({ userId }: UiRtcRoomCallingModal): string {
  // Looked up when the notice is made, not when the ringing began.
  return userDisplayName(getUser(currentState(), userId));
}

function noAnswerText(call: UiRtcRoomCallingModal): string {
  return translate(
    "pages.meeting.meeting_calling.main.routes.components.Meeting.calling.timeout",
    "{{name}}超时未接通",
    { variables: { name: nameOf(call) } },
  );
}

function refusalText(call: UiRtcRoomCallingModal): string {
  const variables = { name: nameOf(call) };
  return isVideoCall(call)
    ? translate(
        "pages.meeting.meeting_calling.main.routes.components.Meeting.calling.reject_camera",
        "{{name}}已拒绝视频通话",
        { variables },
      )
    : translate(
        "pages.meeting.meeting_calling.main.routes.components.Meeting.calling.reject_microphone",
        "{{name}}已拒绝语音通话",
        { variables },
      );
}
