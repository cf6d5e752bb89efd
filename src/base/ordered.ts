/**
 * Takes work that runs side by side and hands on each result in the order in which the work was
 * given. What fails is left out.
 */
export function inOrder<T>(handOn: (result: T) => void, onFailure: (error: unknown) => void) {
  let last = Promise.resolve();
  return (work: Promise<T>): void => {
    const settled = work.then(
      (result) => () => handOn(result),
      (error) => () => onFailure(error),
    );
    last = last.then(async () => (await settled)()).catch(onFailure);
  };
}

/** Runs tasks one after the other, in the order in which they came. A failure ends only its own. */
export function oneByOne() {
  let last: Promise<unknown> = Promise.resolve();
  return <T>(task: () => Promise<T>): Promise<T> => {
    const result = last.then(task);
    last = result.then(
      () => undefined,
      () => undefined, // whoever gave the task hears of it
    );
    return result;
  };
}
