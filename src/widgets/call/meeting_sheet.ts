import {
  type MeetingWish,
  RtcRoomCreateModalOpenAction,
  RtcRoomFindAction,
} from "~/actions/calls/room_sheet";
import { nav } from "~/base/nav";
import { showOperationError } from "~/base/operation_error";
import { plainName } from "~/base/plain_name";
import { translate } from "~/base/text";
import { showErrorToast, showInfoToast } from "~/base/toast";
import { whileLoading } from "~/base/while_loading";
import type * as dto from "~/dto";
import { isOngoing } from "~/store/calls/room_kind";
import { myDisplayName } from "~/store/entries/display_name";
import { currentState, emit, perform } from "~/store/store";
import { rtcPermissionCheck } from "./rtc_permission";

/**
 * Opens the sheet on which one starts or joins a meeting, once the app may use camera and microphone. False when
 * it may not. Where nothing is to be asked before, emit the action alone.
 */
export async function meetingSheetOpen(meeting: MeetingWish): Promise<boolean> {
  if (currentState().profile.disallowRtc) {
    showInfoToast(translate("common.no_permission", "无权限"));
    return false;
  }
  const page = nav.topPage;
  if (!(await rtcPermissionCheck())) return false;
  if (nav.topPage === page) emit(new RtcRoomCreateModalOpenAction(meeting));
  return true;
}

/** A new meeting that belongs to no chat. */
export function ownMeetingStart(): Promise<boolean> {
  const variables = { name: myDisplayName(currentState()) };
  const rtcRoomName = translate("pages.home.rtc.create_meeting.name", "{{name}}的视频会议", {
    variables,
  });
  return meetingSheetOpen({ rtcRoomName });
}

/** A tap on the card of a meeting. Whether that still goes on only the server knows. */
export async function meetingCardJoin({ rtcRoomId, rtcRoomBase }: dto.MsgRtcRoomCard) {
  const page = nav.topPage;
  const found = await whileLoading(perform(new RtcRoomFindAction({ rtcRoomId })));
  if (nav.topPage !== page) return;
  const [room] = found.value ?? [];
  if (!found.ok) showOperationError(found.reason);
  else if (!room || !isOngoing(room.rtcRoomBase)) {
    showErrorToast(translate("common.msg_render.rtc_room_card.meeting.is_end", "会议已结束"));
  } else {
    const rtcRoomName = plainName(rtcRoomBase.rtcRoomName);
    await meetingSheetOpen({ rtcRoomId, rtcRoomName, isJoin: true });
  }
}
