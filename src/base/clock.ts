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

/** The clocks of the server and this device may differ by less. */
export const CLOCK_TOLERANCE_MS = 5_000;

/**
 * Runs `run` within a second after this moment of the server's time, however often the clock is set
 * meanwhile. One timer for all that time would stand still while the device sleeps. The returned function
 * ends the waiting.
 */
export function whenPassed(momentMs: number, run: () => void): () => void {
  const look = () => {
    if (serverNowMs() <= momentMs) return;
    clearInterval(timer);
    run();
  };
  const timer = setInterval(look, 1000);
  look();
  return () => clearInterval(timer);
}
