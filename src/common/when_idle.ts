import { delayMs } from "~/base/delay";

/** While something moves, the browser has less time than that from one frame to the next. */
const STILL_MS = 17;
/** What moves for longer may do so for ever. */
const LONGEST_MS = 2000;

/** Resolves once the browser has nothing better to do: what was just opened is on the screen, and nothing moves. */
export function whenIdle(): Promise<void> {
  if (!("requestIdleCallback" in window)) return delayMs(200); // not every browser tells
  const begunAt = performance.now();
  return new Promise((resolve) => {
    const look = (deadline: IdleDeadline) => {
      const isStill = deadline.timeRemaining() > STILL_MS;
      if (isStill || performance.now() - begunAt > LONGEST_MS) resolve();
      else requestIdleCallback(look);
    };
    requestIdleCallback(look);
  });
}

/** Resolves once what has just changed is on the screen. */
export function whenPainted(): Promise<void> {
  return new Promise((resolve) => {
    requestAnimationFrame(() => setTimeout(resolve));
    setTimeout(resolve, 100); // nothing is painted in the background
  });
}
