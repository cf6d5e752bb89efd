import type { Page } from "@playwright/test";

/** The share of frames that take over 33 ms while a finger flings a list, in percent. */
export async function lateFrames(
  page: Page,
  { times, distance }: { times: number; distance: number },
) {
  const session = await page.context().newCDPSession(page);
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
  await session.send("Input.synthesizeScrollGesture", {
    x: 200,
    y: distance < 0 ? 650 : 200,
    yDistance: distance,
    speed: 2500,
    repeatCount: times - 1,
    repeatDelayMs: 20,
    gestureSourceType: "touch",
  });
  const gaps = await page.evaluate(() => (globalThis as unknown as { gaps: number[] }).gaps);
  return (100 * gaps.filter((ms) => ms > 33).length) / gaps.length;
}
