import { type MouseEvent, useRef } from "react";

/**
 * Gives the handler for every tap; the second of two quick ones runs `onDoubleTap`. Buttons and links
 * inside keep theirs to themselves.
 */
export function useDoubleTap(
  onDoubleTap: (event: MouseEvent) => void,
  { longestPauseMs = 600 } = {},
): (event: MouseEvent) => void {
  const lastTapAt = useRef(Number.NEGATIVE_INFINITY);
  return (event) => {
    const { timeStamp, target, currentTarget } = event;
    const button = target instanceof Element ? target.closest("a, button") : null;
    if (button && button !== currentTarget) return;
    const isSecond = timeStamp - lastTapAt.current < longestPauseMs;
    lastTapAt.current = isSecond ? Number.NEGATIVE_INFINITY : timeStamp;
    if (isSecond) onDoubleTap(event);
  };
}
