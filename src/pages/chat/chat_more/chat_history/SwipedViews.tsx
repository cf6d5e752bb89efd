import { type ReactNode, type UIEvent, useLayoutEffect, useRef, useState } from "react";
import styles from "./SwipedViews.module.css";

interface SwipedViewsProps<Tab extends string> {
  readonly tabs: readonly Tab[];
  readonly current: Tab;
  /** A swipe has led to another. */
  readonly onSwipe: (tab: Tab) => void;
  /** Draws a tab's view, which lives as long as some of it shows. */
  readonly children: (tab: Tab) => ReactNode;
}

/**
 * The views of a `TabBar` side by side, so that a swipe leads to the next one. They begin at the current one:
 * give them another `key` to go elsewhere, which also ends a swipe that is still gliding.
 */
export function SwipedViews<Tab extends string>(props: SwipedViewsProps<Tab>) {
  const { tabs, current, onSwipe, children } = props;
  const row = useRef<HTMLDivElement>(null);
  const [first] = useState(() => tabs.indexOf(current));
  const [beside, setBeside] = useState<Tab>();
  useLayoutEffect(() => {
    row.current?.scrollTo({ left: first * row.current.clientWidth });
  }, [first]);

  const follow = ({ currentTarget: { scrollLeft, clientWidth } }: UIEvent<HTMLElement>) => {
    const nearest = Math.round(scrollLeft / clientWidth);
    const shift = scrollLeft - nearest * clientWidth;
    setBeside(Math.abs(shift) < 1 ? undefined : tabs[nearest + Math.sign(shift)]);
    const tab = tabs[nearest];
    if (tab && tab !== current) onSwipe(tab);
  };
  return (
    <div ref={row} className={styles.row} onScroll={follow}>
      {tabs.map((tab) => (
        <div key={tab} className={styles.view}>
          {(tab === current || tab === beside) && children(tab)}
        </div>
      ))}
    </div>
  );
}
