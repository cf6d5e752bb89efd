/** How long to wait before the next try, given how many have failed: a moment at first, at most 15 s. */
export function backoffDelay(attempts: number): number {
  if (attempts <= 1) return randomBetween(250, 500);
  if (attempts <= 5) return randomBetween(750, 1250);
  const shortest = Math.min(Math.max((attempts - 6) * 2000, 250), 10_000);
  return randomBetween(shortest, Math.min((attempts - 5) * 2000 + 500, 15_000));
}

/** Clients that lost the same server mustn't all come back at once. */
function randomBetween(from: number, to: number): number {
  return from + Math.floor(Math.random() * (to - from));
}
