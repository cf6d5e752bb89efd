import * as dto from "~/dto";
import { iconPhone, iconPhoneCamera, iconVideoCameraJoin } from "./icons";

/** Tells calls by video, calls by voice and meetings apart. */
export function rtcRoomIcon(type: dto.RtcRoomType): string {
  switch (type) {
    case dto.RtcRoomType.RTC_ROOM_TYPE_CAMERA:
      return iconPhoneCamera;
    case dto.RtcRoomType.RTC_ROOM_TYPE_MICROPHONE:
      return iconPhone;
    default:
      return iconVideoCameraJoin;
  }
}
