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
