import { RtcRoomFetchAction } from "~/actions/records";
import { translate } from "~/base/text";
import { showInfoToast } from "~/base/toast";
import type * as dto from "~/dto";
import { openRoomClose, updateUiMeetingPage } from "~/store/calls/open_room";
import { hasEnded, isMeeting, isVideoCall } from "~/store/calls/room_kind";
import { hasLeft } from "~/store/calls/room_members";
import { roomResponseTake } from "~/store/calls/room_notices";
import { currentState, emit, updateState } from "~/store/store";

/** What the server tells a member of the open room. When the room is over for me, it closes. */
export function roomResponseReceive(response: dto.Response): void {
  updateUiMeetingPage((page) => roomResponseTake(page, response));

  const reason = endOf(response);
  const { rtcRoomId } = currentState().uiMeetingPage;
  if (!reason || !rtcRoomId) return;
  updateState(openRoomClose);
  showInfoToast(reason);
  emit(new RtcRoomFetchAction({ rtcRoomIds: [rtcRoomId], force: true }));
}

/** Why I am in the open room no longer, in words for the member. */
function endOf({ content: { operation } }: dto.Response): string | undefined {
  if (operation.case !== "rtcRoomMsgPushResp") return undefined;
  const { rtcRoomId, rtcAuthInfo } = currentState().uiMeetingPage;
  const { body } = operation.value.rtcRoomMsg.rtcRoomMsgContent;
  if (body.case === "rtcRoomUpdateNotify") {
    const { rtcRoomBase } = body.value;
    const isOver = hasEnded(rtcRoomBase) && body.value.rtcRoomId === rtcRoomId;
    return isOver ? endText(rtcRoomBase) : undefined;
  }
  if (body.case === "rtcRoomMemberUpdateNotify") {
    const isMe = body.value.rtcRoomMemberId === rtcAuthInfo?.rtcRoomMemberId;
    return isMe && hasLeft(body.value)
      ? translate("common.rtc_room_remove.meeting", "你被移出了视频会议")
      : undefined;
  }
  return undefined;
}

function endText(room: dto.RtcRoomBase): string {
  if (isMeeting(room)) return translate("common.rtc_room_end.meeting", "视频会议已结束");
  return isVideoCall(room)
    ? translate("common.rtc_room_end.camera", "视频通话已结束")
    : translate("common.rtc_room_end.microphone", "语音通话已结束");
}
