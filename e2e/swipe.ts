import type { Page } from "@playwright/test";

type Point = readonly [x: number, y: number];

/** Moves a finger over the screen, quickly enough for what it holds to fly on. */
export async function swipe(page: Page, from: Point, to: Point, steps = 10): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", way?: number) =>
    session.send("Input.dispatchTouchEvent", {
      type,
      touchPoints:
        way === undefined
          ? []
          : [{ x: from[0] + way * (to[0] - from[0]), y: from[1] + way * (to[1] - from[1]) }],
    });
  await touch("touchStart", 0);
  for (let step = 1; step <= steps; step++) {
    await touch("touchMove", step / steps);
    await page.waitForTimeout(16);
  }
  await touch("touchEnd");
  await session.detach();
}
