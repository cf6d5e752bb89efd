import type { Locator, Page } from "@playwright/test";

/** Less than any list shows at once, so that no turn goes past anything unseen. */
const TURN_PX = 400;

/**
 * Turns the wheel over a list until something is in view. Each turn waits for the page to have drawn the last:
 * a busy one would answer several at once, pass the place and never come back.
 */
export async function scrollTo(goal: Locator, direction: "up" | "down"): Promise<void> {
  const page = goal.page();
  await page.mouse.move(200, 300);
  while (!(await goal.evaluateAll(isInView))) {
    await page.mouse.wheel(0, direction === "up" ? -TURN_PX : TURN_PX);
    await drawn(page);
  }
}

const drawn = (page: Page) =>
  page.evaluate(async () => {
    for (let frames = 0; frames < 2; frames++) await new Promise(requestAnimationFrame);
  });

/** The browser is asked, since a place inside the window may lie under a bar. */
function isInView(elements: readonly Element[]): Promise<boolean> | boolean {
  if (elements.length === 0) return false;
  return new Promise((resolve) => {
    const observer = new IntersectionObserver((seen) => {
      observer.disconnect();
      resolve(seen.some(({ isIntersecting }) => isIntersecting));
    });
    for (const element of elements) observer.observe(element);
  });
}
