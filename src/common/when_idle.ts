/** Resolves once the browser has nothing better to do, such as showing what was just opened. */
export function whenIdle(): Promise<void> {
  return new Promise((resolve) => {
    requestIdleCallback(() => resolve());
  });
}
