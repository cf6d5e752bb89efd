import { logError } from "~/base/log";
import { whenIdle } from "~/common/when_idle";
import { routes } from "./routes";

/** Fetches the code of all pages while nothing else happens, so that each opens at the first tap. */
export async function preloadPages(): Promise<void> {
  for (const { load } of Object.values(routes)) {
    await whenIdle();
    try {
      await load();
    } catch (error) {
      logError("a page couldn't be fetched ahead", error);
    }
  }
}
