import { useCallback, useSyncExternalStore } from "react";
import { platform } from "~/platform";

/** Whether the member sees the app. */
export function useIsInForeground(): boolean {
  return useSyncExternalStore(
    useCallback((listener) => platform.listenToForeground(listener), []),
    platform.isInForeground,
  );
}
