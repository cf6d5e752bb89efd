/** What I may do in the open room. */
import * as dto from "~/dto";
import type { VamuxContextUiMeetingPage } from "~/store/records";
import { isMeeting } from "./room_kind";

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

/** Hosts and co-hosts keep order in the room. */
export function isRoomManager(page: Page): boolean {
  return isMeetingHost(page) || isMeetingCoHost(page);
}

/** Whoever has called someone can take that back, and so can those who keep order. */
export function mayCancelInvitation(page: Page, { rtcRoomMemberBase }: dto.RtcRoomMember): boolean {
  const { rtcRoomMemberStatus, invitationOperatorId } = rtcRoomMemberBase;
  if (rtcRoomMemberStatus !== dto.RtcRoomMemberStatus.RTC_ROOM_MEMBER_STATUS_CALLING) return false;
  return isRoomManager(page) || invitationOperatorId === meetingMyUserId(page);
}

/**
 * Whether it is over for everybody when this phone loses the room for good. Others go on talking, also
 * without their host, who finds them there again.
 */
export function isRoomLostWithMe({ meeting, livekitRoomState }: Page): boolean {
  if (!meeting || isMeeting(meeting.rtcRoomBase)) return false;
  return (livekitRoomState?.participants.length ?? 0) <= 2;
}

export type RoomDevice = "microphone" | "camera";

/** Whether the room lets me switch it on. Off is always possible. */
export function isDeviceAllowed(page: Page, device: RoomDevice): boolean {
  if (isRoomManager(page)) return true;
  const { allowMicrophone = false, allowCamera = false } = page.meeting?.rtcRoomInfo ?? {};
  return device === "microphone" ? allowMicrophone : allowCamera;
}

export function isRoomChatAllowed(page: Page): boolean {
  return isRoomManager(page) || page.meeting?.rtcRoomInfo.allowChat === true;
}
