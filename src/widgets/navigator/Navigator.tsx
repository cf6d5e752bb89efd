import {
  type ComponentType,
  type MouseEvent,
  memo,
  type ReactNode,
  Suspense,
  useRef,
  useSyncExternalStore,
} from "react";
import { type NavArgs, type NavEntry, nav } from "~/base/nav";
import { currentToast, listenToToast } from "~/base/toast";
import { ErrorBoundary } from "~/common/ErrorBoundary";
import { EntryContext } from "./entry";
import type { Layer, Motion } from "./layers";
import styles from "./Navigator.module.css";
import { type Route, useRouteView } from "./route";
import { useLayerFocus } from "./useLayerFocus";
import { useLayers } from "./useLayers";

type Routes = Readonly<Record<string, Route | undefined>>;

interface NavigatorProps {
  readonly routes: Routes;
  /** Takes the place of a page that can't be drawn. */
  readonly ErrorPage: ComponentType;
}

/**
 * Draws all that lies open as layers. Lower pages stay alive and keep their scroll place; once they
 * are covered the browser no longer lays them out or paints them.
 */
export function Navigator({ routes, ErrorPage }: NavigatorProps) {
  const ref = useRef<HTMLDivElement>(null);
  const { layers, top } = useLayers(ref);
  useLayerFocus(ref, top);
  const isLoading = useSyncExternalStore(listenToToast, isLoadingShown);
  const motionOf = ({ entry }: Layer): Motion => routes[entry.name]?.motion ?? "slide";
  /**
   * A second tap may come before what the first one did is drawn. It must neither open another sheet or
   * dialog nor do anything on what has closed.
   */
  const dropEarlyTap = (event: MouseEvent) => {
    const isOpen = top !== undefined && nav.entries.includes(top);
    if (nav.top === top || (isOpen && nav.top?.kind === "page")) return;
    event.preventDefault();
    event.stopPropagation();
  };

  return (
    <div ref={ref} className={styles.navigator} onClickCapture={dropEarlyTap}>
      <Suspense>
        {layers.map((layer, index) => {
          const { entry, place, moving } = layer;
          const isTop = entry === top;
          // A page on its way is only shielded: to make it inert would style all that is on it anew
          // in the very moment that it has to move.
          const isShielded = !isTop && moving && entry.kind === "page";
          // Whatever loads, one can fall silent in a call or leave it, and close the dialog that waits.
          const isHeldUp = isLoading && entry.kind === "page";
          const cover = layers.slice(index + 1).find((above) => above.entry.kind === "page");
          return (
            <div
              key={entry.id}
              className={styles[entry.kind]}
              data-page={entry.name}
              data-place={place}
              data-moving={moving || undefined}
              data-motion={motionOf(place === "away" ? layer : (cover ?? layer))}
              data-floating={entry.isFloating || undefined}
              inert={isHeldUp || (!isTop && !isShielded && !entry.isFloating)}
              aria-hidden={(!isTop && !entry.isFloating) || undefined}
            >
              <EntryContext value={entry}>
                <ErrorBoundary fallback={<ErrorPage />}>
                  <EntryView entry={entry} routes={routes} />
                </ErrorBoundary>
              </EntryContext>
              {isShielded && <div className={styles.shield} />}
            </div>
          );
        })}
      </Suspense>
    </div>
  );
}

const isLoadingShown = () => currentToast()?.kind === "loading";

const EntryView = memo(function EntryView({ entry, routes }: { entry: NavEntry; routes: Routes }) {
  if (entry.kind !== "page") return entry.view as ReactNode;

  const route = routes[entry.name];
  if (!route) throw new Error(`there is no page "${entry.name}"`);
  return <PageView route={route} entry={entry} />;
});

function PageView({ route, entry }: { route: Route; entry: NavEntry }) {
  // Waiting out here keeps the page before in view. What a page waits for later is its own affair.
  const Page = useRouteView(route) as ComponentType<NavArgs>;
  return (
    <Suspense>
      <Page {...entry.args} answer={(result: unknown) => nav.close(entry.id, result)} />
    </Suspense>
  );
}
