import {
  Component,
  type ComponentType,
  memo,
  type ReactNode,
  type RefObject,
  Suspense,
  startTransition,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { type NavEntry, nav } from "../../base/nav";
import { EntryContext } from "./entry";
import { type Layer, layersMoved, layersSettled, type Motion } from "./layers";
import styles from "./Navigator.module.css";
import { checkArgs, type Route } from "./route";

type Routes = Readonly<Record<string, Route>>;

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
  const motionOf = ({ entry }: Layer): Motion => routes[entry.name]?.motion ?? "slide";

  return (
    <div ref={ref} className={styles.navigator}>
      <Suspense>
        {layers.map((layer, index) => {
          const { entry, place, moving } = layer;
          const cover = layers.slice(index + 1).find((above) => above.entry.kind === "page");
          return (
            <div
              key={entry.id}
              className={styles[entry.kind]}
              data-page={entry.name}
              data-place={place}
              data-moving={moving || undefined}
              data-motion={motionOf(place === "away" ? layer : (cover ?? layer))}
              inert={entry !== top}
              aria-hidden={entry !== top || undefined} // for readers that don't know "inert"
            >
              <EntryContext value={entry}>
                <ErrorBoundary fallback={<ErrorPage />}>
                  <EntryView entry={entry} routes={routes} />
                </ErrorBoundary>
              </EntryContext>
            </div>
          );
        })}
      </Suspense>
    </div>
  );
}

const EntryView = memo(function EntryView({ entry, routes }: { entry: NavEntry; routes: Routes }) {
  if (entry.kind !== "page") return entry.view as ReactNode;

  const route = routes[entry.name];
  if (!route) throw new Error(`there is no page "${entry.name}"`);
  checkArgs(entry.name, route, entry.args);
  return <route.Page {...entry.args} />;
});

/** The layers on the screen, on their way to where the stack wants them. */
function useLayers(ref: RefObject<HTMLDivElement | null>) {
  const [open, setOpen] = useState(nav.entries);
  const [drawn, setDrawn] = useState({ open, layers: layersMoved([], open) });
  let { layers } = drawn;
  if (drawn.open !== open) {
    layers = layersMoved(layers, open);
    setDrawn({ open, layers });
  }

  useEffect(() => {
    // In a transition the page in view stays until the code of the next one has arrived.
    const follow = () => startTransition(() => setOpen(nav.entries));
    follow();
    return nav.listen(follow);
  }, []);

  useLayoutEffect(() => {
    if (!layers.some((layer) => layer.moving)) return;
    const elements = [...(ref.current?.children ?? [])];
    const animations = elements.flatMap((element) => element.getAnimations());
    let current = true;
    void Promise.allSettled(animations.map((animation) => animation.finished)).then(() => {
      if (current) setDrawn({ open, layers: layersSettled(layers, open) });
    });
    return () => {
      current = false;
    };
  }, [layers, open, ref]);

  return { layers, top: open.at(-1) };
}

/** Keeps a failing view to its own entry. The root logs what it caught. */
class ErrorBoundary extends Component<{ fallback: ReactNode; children: ReactNode }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override render() {
    return this.state.failed ? this.props.fallback : this.props.children;
  }
}
