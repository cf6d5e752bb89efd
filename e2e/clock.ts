import type { Person } from "./person";

interface ClockOptions {
  /** How many times faster than ours time passes on the phone. */
  readonly speed?: number;
  /** How far the phone's clock is off. */
  readonly aheadMs?: number;
}

/** Gives a phone a clock of its own, in all its threads. Set it before the app or the lab opens. */
export function setClock(phone: Person, { speed = 1, aheadMs = 0 }: ClockOptions): Promise<void> {
  return phone.prepare(`{
    const { now } = Date;
    const begin = now();
    Date.now = () => Math.round(begin + ${aheadMs} + (now() - begin) * ${speed});
    for (const name of ["setTimeout", "setInterval"]) {
      const start = globalThis[name];
      globalThis[name] = (run, ms = 0, ...args) => start(run, ms / ${speed}, ...args);
    }
  }`);
}
