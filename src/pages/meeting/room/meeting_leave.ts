/*
 * Builds a sheet of one or two choices, waits for the answer and sends it on as a leave action
 * whose `end` tells the two apart.
 */
import { RtcRoomLeaveAction } from "~/actions/calls/room_leave";
import { translator } from "~/base/text";
import { showActionSheet } from "~/common/sheet/action_sheet";
import * as dto from "~/dto";
import { openRoomWatch } from "~/store/calls/open_room";
import { isMeeting } from "~/store/calls/room_kind";
import { isMeetingHost } from "~/store/calls/room_roles";
import { currentState, emit } from "~/store/store";

const t = translator("pages.meeting.widgets.header");

/** Asks whether to leave the room, and its host whether to end it for everybody. */
export async function meetingLeaveAsk(participantCount: number): Promise<void> {
  const { uiMeetingPage: page } = currentState();
  const hasClosed = openRoomWatch();
  const isCall = page.meeting && !isMeeting(page.meeting.rtcRoomBase);
  // A host can end a call from three participants on, and a meeting from two. Below that the sheet
  // offers just leaving.
  const mayEnd = isMeetingHost(page) && participantCount > (isCall ? 2 : 1);
  const leave = { label: t("leave_meeting", "离开会议"), onTap: () => ({ end: false }) };
  const end = { label: t("end_meeting", "结束会议"), onTap: () => ({ end: true }) };
  const choice = await showActionSheet(
    mayEnd ? [{ ...end, tone: "danger" }, leave] : [{ ...leave, tone: "danger" }],
  );
  // Nothing is sent when the sheet gives no choice, or when the room closed while it was open.
  if (!choice || hasClosed()) return;
  emit(new RtcRoomLeaveAction({ ...choice, rtcRoomEndReason: dto.RtcRoomEndReason.NORMAL }));
}
