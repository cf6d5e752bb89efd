/** How the open room ends for me by what others do. */
import { RtcRoomFetchAction } from "~/actions/records";
import { defaultApiClient } from "~/api";
import { GONE_AFTER_MS } from "~/api/rtc/media_room_state";
import { translate } from "~/base/text";
import { showInfoToast } from "~/base/toast";
import type * as dto from "~/dto";
import { openRoomClose, openRoomWatch } from "~/store/calls/open_room";
import { hasEnded, isMeeting, isVideoCall } from "~/store/calls/room_kind";
import { isExpected } from "~/store/calls/room_members";
import { currentState, emit, updateState } from "~/store/store";
import { roomTokenRenew } from "./room_token";

/** Closes the open room and says why. */
export function roomEnd(reason: string): void {
  const { rtcRoomId } = currentState().uiMeetingPage;
  if (!rtcRoomId) return;
  updateState(openRoomClose);
  showInfoToast(reason);
  emit(new RtcRoomFetchAction({ rtcRoomIds: [rtcRoomId], force: true }));
}

/**
 * For a phone that comes back after `silentMs` without a connection to the open room. That it is over for me
 * couldn't be told meanwhile, but the server gives no new token then, and the room says why.
 */
export async function roomEndCatchUp(silentMs: number): Promise<void> {
  const { rtcRoomId, rtcAuthInfo } = currentState().uiMeetingPage;
  const hasClosed = openRoomWatch();
  if (!rtcRoomId || !(await roomTokenRenew()).isRefused) return;
  const answer = await defaultApiClient.rtcRoomGet({ itemList: [{ rtcRoomId }] });
  const [room] = answer?.rtcRoomList ?? [];
  if (!room || hasClosed()) return;

  const isInside = room.rtcRoomMemberList.some(
    (member) => member.rtcRoomMemberId === rtcAuthInfo?.rtcRoomMemberId && isExpected(member),
  );
  if (hasEnded(room.rtcRoomBase)) roomEnd(endText(room.rtcRoomBase));
  else if (!isInside) roomEnd(silentMs > GONE_AFTER_MS ? lostText() : removedText());
}

export function endText(room: dto.RtcRoomBase): string {
  if (isMeeting(room)) return translate("common.rtc_room_end.meeting", "视频会议已结束");
  return isVideoCall(room)
    ? translate("common.rtc_room_end.camera", "视频通话已结束")
    : translate("common.rtc_room_end.microphone", "语音通话已结束");
}

export const removedText = () => translate("common.rtc_room_remove.meeting", "你被移出了视频会议");
export const lostText = () =>
  translate("common.no_connection", "连接已断开，请检查当前设备的网络设置");
