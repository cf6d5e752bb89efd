/** What a call or meeting is like, whether it is open, past or only offered. */
import * as dto from "~/dto";

interface RoomKind {
  readonly rtcRoomType?: dto.RtcRoomType;
}
type RoomStatus = Pick<dto.RtcRoomBase, "rtcRoomStatus">;

/** All others are calls between two, though more may come in. */
export const isMeeting = ({ rtcRoomType }: RoomKind) =>
  rtcRoomType === dto.RtcRoomType.RTC_ROOM_TYPE_MEETING;
export const isVideoCall = ({ rtcRoomType }: RoomKind) =>
  rtcRoomType === dto.RtcRoomType.RTC_ROOM_TYPE_CAMERA;

/** One that doesn't go on may also have failed. */
export const isOngoing = ({ rtcRoomStatus }: RoomStatus) =>
  rtcRoomStatus === dto.RtcRoomStatus.RTC_ROOM_STATUS_ONLINE;
export const hasEnded = ({ rtcRoomStatus }: RoomStatus) =>
  rtcRoomStatus === dto.RtcRoomStatus.RTC_ROOM_STATUS_END;
