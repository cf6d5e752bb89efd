/** The people of the open room. */
import type { Participant } from "livekit-client";
import * as dto from "~/dto";
import type { VamuxContextUiMeetingPage } from "~/store/records";

type Page = VamuxContextUiMeetingPage;

const { RTC_ROOM_MEMBER_STATUS_CALLING: CALLING, RTC_ROOM_MEMBER_STATUS_ACCEPTED: ACCEPTED } =
  dto.RtcRoomMemberStatus;

export function isCalled({ rtcRoomMemberBase }: dto.RtcRoomMember): boolean {
  return rtcRoomMemberBase.rtcRoomMemberStatus === CALLING;
}

/** Whoever is there or on their way, or is being called. */
export function isExpected({ rtcRoomMemberBase }: dto.RtcRoomMember): boolean {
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
