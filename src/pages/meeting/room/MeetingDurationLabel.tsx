import { formatCallDuration } from "~/base/time_format";
import { LiveDurationText } from "~/common/LiveDurationText";
import { useStoreSelector } from "~/common/useStoreSelector";
import type { VamuxContext } from "~/store/records";

/** For how long I have been in the room. */
export function MeetingDurationLabel() {
  const joinedAt = useStoreSelector(myJoining);
  return joinedAt ? <LiveDurationText beginMs={joinedAt} /> : formatCallDuration(0);
}

function myJoining({ uiMeetingPage }: VamuxContext): number {
  // A missing meeting or time becomes 0, which the label takes as not joined.
  return Number(uiMeetingPage.meeting?.rtcRoomMember.rtcRoomMemberBase.rtcRoomMemberJoinedAt ?? 0);
}
