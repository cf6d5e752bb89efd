/** What I may do in the open room. */
import * as dto from "~/dto";
import type { VamuxContextUiMeetingPage } from "~/store/records";

type Page = VamuxContextUiMeetingPage;

/** Who I am there; nothing until the room has described itself. */
export function meetingMyUserId({ meeting }: Page): string | undefined {
  return meeting?.rtcRoomMember.rtcRoomMemberBase.userId || undefined;
}

export function isMeetingHost(page: Page): boolean {
  const myId = meetingMyUserId(page);
  return myId !== undefined && page.meeting?.rtcRoomBase.hostId === myId;
}

export function isMeetingCoHost(page: Page): boolean {
  const myId = meetingMyUserId(page);
  return myId !== undefined && page.meeting?.rtcRoomBase.coHostIdList.includes(myId) === true;
}

/** Whether it is over for everybody when this device loses the room for good. */
export function isRoomLostWithMe(page: Page): boolean {
  const type = page.meeting?.rtcRoomBase.rtcRoomType ?? dto.RtcRoomType.RTC_ROOM_TYPE_MEETING;
  const isCall = type !== dto.RtcRoomType.RTC_ROOM_TYPE_MEETING;
  const { participants = [] } = page.livekitRoomState ?? {};
  return isMeetingHost(page) || (isCall && participants.length <= 2);
}

export type RoomDevice = "microphone" | "camera";

/** Whether the room lets me switch it on. Off is always possible. */
export function isDeviceAllowed(page: Page, device: RoomDevice): boolean {
  if (isMeetingHost(page) || isMeetingCoHost(page)) return true;
  const { allowMicrophone = false, allowCamera = false } = page.meeting?.rtcRoomInfo ?? {};
  return device === "microphone" ? allowMicrophone : allowCamera;
}
