import { useSyncExternalStore } from "react";
import { serverNowMs } from "~/base/clock";
import { formatCallDuration } from "~/base/time_format";

/** For how long I have been in the room. */
export function MeetingDurationLabel({ joinedAt }: { joinedAt: number }) {
  const seconds = useSyncExternalStore(listenToSeconds, () =>
    joinedAt ? Math.round((serverNowMs() - joinedAt) / 1000) : 0,
  );
  return formatCallDuration(seconds);
}

function listenToSeconds(listener: () => void): () => void {
  const timer = setInterval(listener, 1000);
  return () => clearInterval(timer);
}
