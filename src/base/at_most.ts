/**
 * Runs up to `count` tasks at the same time. Of those that wait the latest goes first, since it is for
 * what the user looks at now.
 */
export function atMost(count: number) {
  let running = 0;
  const waiting: (() => void)[] = [];
  return async <T>(task: () => Promise<T>): Promise<T> => {
    if (running < count) running++;
    else await new Promise<void>((start) => waiting.push(start));
    try {
      return await task();
    } finally {
      const next = waiting.pop();
      if (next) next();
      else running--;
    }
  };
}
