/** After a longer pause the time is told again. */
const PAUSE_MS = 300_000n;

/** What to tell between two messages: the time of the second one, when it came much later. */
export function laterTime(time: bigint, nextTime: bigint): bigint | undefined {
  return nextTime - time > PAUSE_MS ? nextTime : undefined;
}
