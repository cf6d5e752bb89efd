import type { Phone } from "./phone";

interface ClockOptions {
  /** How many times faster than ours time passes on the phone. */
  readonly speed?: number;
  /** How far the phone's clock is off. */
  readonly aheadMs?: number;
}

/** Gives a phone a clock of its own, in the page and in its workers. Set it before the page opens. */
export async function setClock({ context }: Phone, { speed = 1, aheadMs = 0 }: ClockOptions) {
  const clock = `{
    const { now } = Date;
    const begin = now();
    Date.now = () => Math.round(begin + ${aheadMs} + (now() - begin) * ${speed});
    for (const name of ["setTimeout", "setInterval"]) {
      const start = globalThis[name];
      globalThis[name] = (run, ms = 0, ...args) => start(run, ms / ${speed}, ...args);
    }
  }`;
  await context.addInitScript(clock);
  // Workers have no such script, so each gets a module that sets the clock beside its own.
  await context.addInitScript((clock) => {
    globalThis.Worker = class extends Worker {
      constructor(url: string | URL, options?: WorkerOptions) {
        const source = `import ${JSON.stringify(new URL(url, location.href))};\n${clock}`;
        super(URL.createObjectURL(new Blob([source], { type: "text/javascript" })), options);
      }
    };
  }, clock);
}
