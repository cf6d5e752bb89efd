/**
 * Calls `left` each time a finger leaves what it has begun to touch. That may be gone from the page by then,
 * as a picture's place is once the picture is there, and only the thing itself still hears of the finger.
 */
export function whenFingerLeaves({ target }: TouchEvent, left: (event: TouchEvent) => void): void {
  const touched = target as HTMLElement;
  touched.addEventListener("touchend", left, { passive: true });
  touched.addEventListener("touchcancel", left, { passive: true });
}
