import { useEffect, useState } from "react";

/**
 * What `get` gives, once it is there; until then what it gave before. `inputs` are all that it uses. For what
 * comes from the server there is `useLoaded`.
 */
export function useAwaited<Value extends object | string>(
  get: () => Promise<Value | undefined>,
  inputs: readonly unknown[],
): Value | undefined {
  const [value, setValue] = useState<Value>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller lists what `get` uses
  useEffect(() => {
    let isWanted = true;
    void get().then((found) => isWanted && setValue(found));
    return () => {
      isWanted = false;
    };
  }, [...inputs]);
  return value;
}
