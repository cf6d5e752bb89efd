/** Runs `run` once calls have stopped for `delayMs`, with the arguments of the last one. */
export function debounced<A extends unknown[]>(run: (...args: A) => void, delayMs: number) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return (...args: A) => {
    clearTimeout(timer);
    timer = setTimeout(() => run(...args), delayMs);
  };
}

/** Runs `run` at once, and again with the last arguments when more calls came until `delayMs` ago. */
export function debouncedLeading<A extends unknown[]>(run: (...args: A) => void, delayMs: number) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return (...args: A) => {
    const isFirst = timer === undefined;
    clearTimeout(timer);
    timer = setTimeout(() => {
      timer = undefined;
      if (!isFirst) run(...args);
    }, delayMs);
    if (isFirst) run(...args);
  };
}

/** Runs `run` at once, and then at most once each `periodMs`; the last call is never lost. */
export function throttled(run: () => void, periodMs: number) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isWanted = false;
  const begin = () => {
    isWanted = false;
    timer = setTimeout(end, periodMs);
    run();
  };
  const end = () => {
    timer = undefined;
    if (isWanted) begin();
  };
  return () => {
    if (timer === undefined) begin();
    else isWanted = true;
  };
}

/** Runs `run` once at the end of the current turn, however often it is asked for until then. */
export function oncePerTurn(run: () => void) {
  let pending = false;
  return () => {
    if (pending) return;
    pending = true;
    queueMicrotask(() => {
      pending = false;
      run();
    });
  };
}
