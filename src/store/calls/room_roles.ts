/** Who keeps order in a room, and what I may do in the open one. */
import type * as dto from "~/dto";
import type { VamuxContextUiMeetingPage } from "~/store/records";
import { isMeeting } from "./room_kind";
import { isCalled } from "./room_members";

type Page = VamuxContextUiMeetingPage;

export type RoomRoles = Pick<dto.RtcRoomBase, "hostId" | "coHostIdList">;
export type RoomRole = "host" | "coHost";

/** Most people have none. */
export function roleOf(room: RoomRoles | undefined, userId: string): RoomRole | undefined {
  if (room?.hostId === userId) return "host";
  return room?.coHostIdList.includes(userId) ? "coHost" : undefined;
}

/** Who I am there; nothing until the room has described itself. */
export function meetingMyUserId({ meeting }: Page): string | undefined {
  return meeting?.rtcRoomMember.rtcRoomMemberBase.userId || undefined;
}

export function myRoomRole(page: Page): RoomRole | undefined {
  const myId = meetingMyUserId(page);
  return myId ? roleOf(page.meeting?.rtcRoomBase, myId) : undefined;
}

export const isMeetingHost = (page: Page) => myRoomRole(page) === "host";
export const isMeetingCoHost = (page: Page) => myRoomRole(page) === "coHost";
/** Hosts and co-hosts keep order in the room. */
export const isRoomManager = (page: Page) => myRoomRole(page) !== undefined;

/** Whoever has called someone can take that back, and so can those who keep order. */
export function mayCancelInvitation(page: Page, member: dto.RtcRoomMember): boolean {
  const { invitationOperatorId } = member.rtcRoomMemberBase;
  const isMine = invitationOperatorId === meetingMyUserId(page);
  return isCalled(member) && (isRoomManager(page) || isMine);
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
