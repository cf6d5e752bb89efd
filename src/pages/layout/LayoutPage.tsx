/*
 * Builds the frame around the pages: the navigator inside the toast host, and the watermark after
 * it while `/home` is the first entry. `frameFollow` ties the frame's helpers to the life of its
 * element.
 */
import { lazy, Suspense, useSyncExternalStore } from "react";
import { nav } from "~/base/nav";
import { frameKeepVisible } from "~/common/frame";
import { pullPastEnds } from "~/common/pull_past_ends";
import { takeDrags } from "~/common/take_drags";
import { watchThrownLists } from "~/common/thrown_lists";
import { ErrorPage } from "~/pages/error_page/ErrorPage";
import { routes } from "~/pages/routes";
import { Navigator } from "~/widgets/navigator/Navigator";
import { ToastHost } from "~/widgets/toast/ToastHost";
import styles from "./LayoutPage.module.css";

const Watermark = lazy(async () => ({ default: (await import("./Watermark")).Watermark }));

/** What stays on the screen whatever page is open. */
export function LayoutPage() {
  // Looks at the first entry, not the open page, so pages pushed over the home keep the watermark.
  const isSignedIn = useSyncExternalStore(nav.listen, () => nav.entries[0]?.name === "/home");
  return (
    <div ref={frameFollow} className={styles.frame} data-frame>
      <ToastHost>
        <Navigator routes={routes} ErrorPage={ErrorPage} />
        <Suspense>{isSignedIn && <Watermark />}</Suspense>
      </ToastHost>
    </div>
  );
}

/**
 * React runs the returned cleanup when the element goes. Defined inside the component, this would
 * be a new ref at each render, and everything would end and start again.
 */
function frameFollow(frame: HTMLElement | null): () => void {
  const ends = [
    frameKeepVisible(frame),
    pullPastEnds(frame),
    takeDrags(frame),
    watchThrownLists(frame),
  ];
  return () => {
    for (const end of ends) end?.();
  };
}
