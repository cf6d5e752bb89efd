import { setTimeout as delay } from "node:timers/promises";
import type { Page } from "@playwright/test";

interface Strokes {
  readonly times: number;
  /** How far the finger goes each time, in pixels; downwards and to the right is positive. */
  readonly distance: number;
  readonly sideways?: boolean;
  /** Between them. */
  readonly restMs?: number;
}

/** The share of frames that take over 33 ms while a finger flings what it touches, in percent. */
export const lateFrames = (page: Page, strokes: Strokes): Promise<number> =>
  lateFramesDuring(page, () => fling(page, strokes));

/** The same while anything else goes on. */
export async function lateFramesDuring(
  page: Page,
  run: () => Promise<unknown>,
  longestMs = 33,
): Promise<number> {
  await page.evaluate(() => {
    const gaps: number[] = [];
    Object.assign(globalThis, { gaps });
    let last = performance.now();
    const next = (now: number) => {
      gaps.push(now - last);
      last = now;
      requestAnimationFrame(next);
    };
    requestAnimationFrame(next);
  });
  await run();
  const gaps = await page.evaluate(() => (globalThis as unknown as { gaps: number[] }).gaps);
  return (100 * gaps.filter((ms) => ms > longestMs).length) / gaps.length;
}

/** The browser's own gesture of this kind moves nothing in a page for phones. */
export async function fling(
  page: Page,
  { times, distance, sideways, restMs = 0 }: Strokes,
): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...places: number[]) =>
    session.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: places.map((at) => (sideways ? { x: at, y: 400 } : { x: 200, y: at })),
    });
  const [first, last] = sideways ? [50, 340] : [200, 650];
  const start = distance > 0 ? first : last;
  const steps = 10;
  for (let stroke = 0; stroke < times; stroke++) {
    await touch("touchStart", start);
    for (let step = 1; step <= steps; step++) {
      void touch("touchMove", start + (distance * step) / steps);
      await delay(16);
    }
    await touch("touchEnd");
    if (restMs) await delay(restMs);
  }
}
