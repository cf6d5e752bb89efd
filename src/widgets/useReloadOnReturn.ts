import { useEffect, useEffectEvent, useRef } from "react";
import { ConnectionState } from "~/api";
import type { PagedLoader } from "~/common/paged_loading";
import { useIsInForeground } from "~/common/useIsInForeground";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useIsPageInView } from "./navigator/entry";

/**
 * Loads anew what others may have changed meanwhile: when one comes back to the view or to the app, and when the
 * network is back. `isCurrent` is false while another view of the page stands in its place.
 */
export function useReloadOnReturn(
  { failure, reload }: Pick<PagedLoader<unknown>, "failure" | "reload">,
  isCurrent = true,
): void {
  const isPageInView = useIsPageInView();
  const isInView = useIsInForeground() && isPageInView && isCurrent;
  const isConnected = useStoreSelector(
    ({ connectionState }) => connectionState === ConnectionState.Connected,
  );
  useAgain(isInView, reload);
  useAgain(isConnected, () => {
    if (isInView && !failure) reload(); // what got lost is repeated anyway
  });
}

/** Acts each time that something is so again. */
function useAgain(isSo: boolean | undefined, act: () => void): void {
  const wasSo = useRef(isSo);
  const actNow = useEffectEvent(act);
  useEffect(() => {
    if (isSo && !wasSo.current) actNow();
    wasSo.current = isSo;
  }, [isSo]);
}
