import { delayMs } from "~/base/delay";
import { logError } from "~/base/log";
import { whenIdle } from "~/common/when_idle";
import { routes } from "./routes";

/** So long the start has the network and the processor to itself, unless a finger comes down. */
const START_MS = 5000;

/**
 * Fetches the code of all pages while nothing else happens, so that each opens at the first tap. The
 * chat comes first: most people open one next.
 */
export async function preloadPages(): Promise<void> {
  await Promise.race([firstTouch(), delayMs(START_MS)]);
  for (const { load } of [routes["/chat"], ...Object.values(routes)]) {
    await whenIdle();
    try {
      await load();
    } catch (error) {
      logError("a page couldn't be fetched ahead", error);
    }
  }
}

function firstTouch(): Promise<unknown> {
  return new Promise((resolve) => {
    addEventListener("pointerdown", resolve, { capture: true, once: true });
  });
}
