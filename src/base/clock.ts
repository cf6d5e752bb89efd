/** The server's clock, as each thread knows it. */
let lastServerTimeMs = 0;
let localTimeAtServerTimeMs = 0;

/** Takes over the server's time; an older one than the last is no news. */
export function serverTimeUpdate(serverTimeMs: number): void {
  if (serverTimeMs < lastServerTimeMs) return;
  lastServerTimeMs = serverTimeMs;
  localTimeAtServerTimeMs = Date.now();
}

/** Milliseconds since the epoch by the server's clock; by the device's until the server was heard. */
export function serverNowMs(): number {
  return lastServerTimeMs + Date.now() - localTimeAtServerTimeMs;
}

const LONGEST_TIMER_MS = 0x7fffffff;

/**
 * Runs `run` within a second after this moment of the server's time, however often the clock is set
 * meanwhile. The returned function ends the waiting.
 */
export function whenPassed(momentMs: number, run: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const look = () => {
    const remaining = momentMs - serverNowMs();
    if (remaining <= 0) run();
    else timer = setTimeout(look, Math.min(remaining + 1000, LONGEST_TIMER_MS));
  };
  look();
  return () => clearTimeout(timer);
}
