import { isServerRefusal } from "~/api";
import { CLOCK_TOLERANCE_MS, serverNowMs } from "~/base/clock";
import { delayMs } from "~/base/delay";
import { onStoreReset } from "~/store/store";

/** Whoever has waited for an answer in vain isn't kept for as long again. */
const LOOK_MS = 3_000;

/** The wishes that have had no answer yet, with the server's time from which on they may have come true. */
const unanswered = new Map<string, number>();

export function madeOnceKeep(): void {
  onStoreReset(() => unanswered.clear());
}

/**
 * Makes something new on the server. What got no answer may be there all the same, and another try would make
 * it twice: so `find` looks for it after a failure, and before the next try. `wish` names what is asked for.
 * `find` gives what has come of it since then, if that is still there.
 */
export async function madeOnce<T>(
  wish: string,
  make: () => Promise<T>,
  find: (sinceMs: number) => Promise<T | undefined>,
): Promise<T> {
  const triedSinceMs = unanswered.get(wish);
  const sinceMs = triedSinceMs ?? serverNowMs() - CLOCK_TOLERANCE_MS;
  let made = triedSinceMs === undefined ? undefined : await find(sinceMs);
  if (made === undefined) {
    unanswered.set(wish, sinceMs);
    try {
      made = await make();
    } catch (error) {
      if (isServerRefusal(error)) unanswered.delete(wish);
      // Also then: browsers repeat what broke off, and a server may refuse to do the same a second time.
      const isLate = delayMs(LOOK_MS).then(() => undefined);
      made = await Promise.race([find(sinceMs), isLate]).catch(() => undefined);
      if (made === undefined) throw error;
    }
  }
  unanswered.delete(wish);
  return made;
}
