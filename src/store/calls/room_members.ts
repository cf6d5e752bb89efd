/** The people of the open room. */
import type { Participant } from "livekit-client";
import * as dto from "~/dto";
import type { VamuxContextUiMeetingPage } from "~/store/records";

type Page = VamuxContextUiMeetingPage;

type Member = Pick<dto.RtcRoomMember, "rtcRoomMemberBase">;

const {
  RTC_ROOM_MEMBER_STATUS_CALLING: CALLING,
  RTC_ROOM_MEMBER_STATUS_ACCEPTED: ACCEPTED,
  RTC_ROOM_MEMBER_STATUS_END: END,
} = dto.RtcRoomMemberStatus;

export function isCalled({ rtcRoomMemberBase }: Member): boolean {
  return rtcRoomMemberBase.rtcRoomMemberStatus === CALLING;
}

/** Of their own accord, or because they were removed. */
export function hasLeft({ rtcRoomMemberBase }: Member): boolean {
  return rtcRoomMemberBase.rtcRoomMemberStatus === END;
}

/** Whoever is there or on their way, or is being called. */
export function isExpected({ rtcRoomMemberBase }: Member): boolean {
  return [CALLING, ACCEPTED].includes(rtcRoomMemberBase.rtcRoomMemberStatus);
}

export function expectedUserIds({ meeting }: Page): readonly string[] {
  const members = meeting?.rtcRoomMemberList ?? [];
  return members.filter(isExpected).map(({ rtcRoomMemberBase }) => rtcRoomMemberBase.userId);
}

/** The phone with which someone takes part, once it is there. */
export function peerOf(
  { livekitRoomState }: Page,
  { rtcRoomMemberBase }: dto.RtcRoomMember,
): Participant | undefined {
  const { rtcPeerName } = rtcRoomMemberBase;
  return livekitRoomState?.participants.find(({ identity }) => identity === rtcPeerName);
}
