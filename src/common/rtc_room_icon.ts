import type * as dto from "~/dto";
import { isMeeting, isVideoCall } from "~/store/calls/room_kind";
import { iconPhone, iconPhoneCamera, iconVideoCameraJoin } from "./icons";

/** Tells calls by video, calls by voice and meetings apart. */
export function rtcRoomIcon(room: Pick<dto.RtcRoomBase, "rtcRoomType">): string {
  if (isMeeting(room)) return iconVideoCameraJoin;
  return isVideoCall(room) ? iconPhoneCamera : iconPhone;
}
