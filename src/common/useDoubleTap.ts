import { type MouseEvent, useRef } from "react";

const LONGEST_PAUSE_MS = 600;

/** Gives the handler for every tap; the second of two quick ones runs `onDoubleTap`. */
export function useDoubleTap(onDoubleTap: () => void): (event: MouseEvent) => void {
  const lastTapAt = useRef(Number.NEGATIVE_INFINITY);
  return ({ timeStamp }) => {
    const isSecond = timeStamp - lastTapAt.current < LONGEST_PAUSE_MS;
    lastTapAt.current = isSecond ? Number.NEGATIVE_INFINITY : timeStamp;
    if (isSecond) onDoubleTap();
  };
}
