import { useState } from "react";

/**
 * For a button whose work takes a while: until that has ended it takes no further tap. A question to the member
 * belongs before `run`, or the button would seem to wait.
 */
export function useOneAtATime() {
  const [isBusy, setBusy] = useState(false);
  const run = async (task: () => unknown): Promise<void> => {
    if (isBusy) return;
    setBusy(true);
    try {
      await task();
    } finally {
      setBusy(false);
    }
  };
  return { isBusy, run };
}
