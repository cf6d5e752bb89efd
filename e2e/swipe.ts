import type { Page } from "@playwright/test";

type Point = readonly [x: number, y: number];

/** Between two places that a screen tells of a finger. */
const STEP_MS = 16;

/** Moves a finger over the screen, quickly enough for what it holds to fly on. */
export async function swipe(page: Page, from: Point, to: Point, steps = 10): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const start = Date.now();
  // The browser goes by these times, so that the finger is as quick on a busy machine.
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", step: number) =>
    session.send("Input.dispatchTouchEvent", {
      type,
      timestamp: (start + step * STEP_MS) / 1000,
      touchPoints:
        type === "touchEnd"
          ? []
          : [
              {
                x: from[0] + (step / steps) * (to[0] - from[0]),
                y: from[1] + (step / steps) * (to[1] - from[1]),
              },
            ],
    });
  await touch("touchStart", 0);
  for (let step = 1; step <= steps; step++) {
    await page.waitForTimeout(STEP_MS);
    await touch("touchMove", step);
  }
  await touch("touchEnd", steps);
  await session.detach();
}
