/**
 * Calls `left` each time a finger leaves what it has begun to touch. That may be gone from the page by then,
 * as a picture's place is once the picture is there, and only the thing itself still hears of the finger.
 * With `mayPrevent` it can keep the browser from making a tap of it.
 */
export function whenFingerLeaves(
  { target }: TouchEvent,
  left: (event: TouchEvent) => void,
  { mayPrevent = false } = {},
): void {
  const touched = target as HTMLElement;
  touched.addEventListener("touchend", left, { passive: !mayPrevent });
  touched.addEventListener("touchcancel", left, { passive: true });
}
