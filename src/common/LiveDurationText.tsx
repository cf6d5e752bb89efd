import { useSyncExternalStore } from "react";
import { serverNowMs } from "~/base/clock";
import { formatDuration } from "~/base/time_format";

interface LiveDurationTextProps {
  readonly beginMs: number | bigint;
  /** 0 as long as it goes on: then the text counts the seconds. */
  readonly endMs?: number | bigint;
}

/** For how long something has been going on, or took: "01:05". */
export function LiveDurationText({ beginMs, endMs }: LiveDurationTextProps) {
  return useSyncExternalStore(endMs ? listenToNothing : listenToSeconds, () =>
    formatDuration(beginMs, endMs || serverNowMs()),
  );
}

const listenToNothing = () => () => {};

function listenToSeconds(listener: () => void): () => void {
  const timer = setInterval(listener, 1000);
  return () => clearInterval(timer);
}
