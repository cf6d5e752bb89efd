import { delayMs } from "~/base/delay";
import { logError } from "~/base/log";
import { whenIdle } from "~/common/when_idle";
import { routes } from "./routes";

/** So long the start has the network and the processor to itself, unless a finger comes down. */
const START_MS = 5000;

/**
 * Fetches the code of all pages while nothing else happens, so that each opens at the first tap, and then that
 * of threads, which would be missing without a network. The chat comes first: most people open one next.
 */
export async function preloadPages(): Promise<void> {
  await Promise.race([firstTouch(), delayMs(START_MS)]);
  const pages = [routes["/chat"], ...Object.values(routes)].map(({ load }) => load);
  const files = threadFiles().map((file) => () => fileFetch(file));
  for (const load of [...pages, ...files]) {
    await whenIdle();
    try {
      await load();
    } catch (error) {
      logError("a part of the app couldn't be fetched ahead", error);
    }
  }
}

/** The build names them. */
function threadFiles(): string[] {
  const named = document.querySelector<HTMLMetaElement>("meta[name=thread-files]");
  return named?.content.split(" ") ?? [];
}

/** The browser keeps what has come to its end. */
async function fileFetch(file: string): Promise<void> {
  await (await fetch(file, { priority: "low" })).blob();
}

function firstTouch(): Promise<unknown> {
  return new Promise((resolve) => {
    addEventListener("pointerdown", resolve, { capture: true, once: true });
  });
}
