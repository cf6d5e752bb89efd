import { useSyncExternalStore } from "react";
import { serverNowMs } from "~/base/clock";
import { formatCallDuration } from "~/base/time_format";
import { useStoreSelector } from "~/common/useStoreSelector";
import type { VamuxContext } from "~/store/records";

/** For how long I have been in the room. */
export function MeetingDurationLabel() {
  const joinedAt = useStoreSelector(myJoining) ?? 0;
  const seconds = useSyncExternalStore(listenToSeconds, () =>
    joinedAt ? Math.round((serverNowMs() - joinedAt) / 1000) : 0,
  );
  return formatCallDuration(seconds);
}

function myJoining({ uiMeetingPage }: VamuxContext): number {
  return Number(uiMeetingPage.meeting?.rtcRoomMember.rtcRoomMemberBase.rtcRoomMemberJoinedAt ?? 0);
}

function listenToSeconds(listener: () => void): () => void {
  const timer = setInterval(listener, 1000);
  return () => clearInterval(timer);
}
