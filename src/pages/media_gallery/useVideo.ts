/*
 * Turns media events into React updates, so that a component shows a value read straight from the
 * video element.
 */
import { useCallback, useSyncExternalStore } from "react";

const events = ["play", "pause", "timeupdate", "seeked", "durationchange", "ratechange"];

/** Something about a video that changes while it plays. */
export function useVideo<V extends number | boolean>(
  video: HTMLVideoElement,
  read: (video: HTMLVideoElement) => V,
): V {
  // Stays the same function for the same video; a new one at each render would make React
  // subscribe anew each time.
  const listen = useCallback(
    (listener: () => void) => {
      for (const event of events) video.addEventListener(event, listener);
      return () => {
        for (const event of events) video.removeEventListener(event, listener);
      };
    },
    [video],
  );
  // The value must be primitive: React compares snapshots by identity, and a fresh object at each
  // read would render without end.
  return useSyncExternalStore(listen, () => read(video));
}
