/** Resolves once the browser has nothing better to do, such as showing what was just opened. */
export function whenIdle(): Promise<void> {
  return new Promise((resolve) => {
    requestIdleCallback(() => resolve());
  });
}

/** Resolves once what has just changed is on the screen. */
export function whenPainted(): Promise<void> {
  return new Promise((resolve) => {
    requestAnimationFrame(() => setTimeout(resolve));
    setTimeout(resolve, 100); // nothing is painted in the background
  });
}
