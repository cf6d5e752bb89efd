import { useCallback, useSyncExternalStore } from "react";
import { serverNowMs, whenPassed } from "~/base/clock";

/** Whether this moment of the server's time still lies ahead; the view is drawn again once it has passed. */
export function useDeadlineRefresh(deadlineMs: bigint | undefined): boolean {
  const deadline = Number(deadlineMs ?? 0);
  const listen = useCallback((refresh: () => void) => whenPassed(deadline, refresh), [deadline]);
  return useSyncExternalStore(listen, () => deadline > serverNowMs());
}
