import { platform } from "~/platform";

/** One clock for all views whose texts change with time. It runs only while somebody listens. */
const listeners = new Set<() => void>();
let stop: (() => void) | undefined;

/** Calls `listener` every minute and when the app comes back into view, until the returned function is called. */
export function listenToMinutes(listener: () => void): () => void {
  listeners.add(listener);
  stop ??= start();
  return () => {
    listeners.delete(listener);
    if (listeners.size > 0) return;
    stop?.();
    stop = undefined;
  };
}

/** The timer stands still while the device sleeps. */
function start(): () => void {
  const timer = setInterval(tick, 60_000);
  const unlisten = platform.listenToForeground((inForeground) => inForeground && tick());
  return () => {
    clearInterval(timer);
    unlisten();
  };
}

function tick(): void {
  for (const listener of listeners) listener();
}
