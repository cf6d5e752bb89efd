/*
 * Draws a row of tabs and leaves the choice to the caller: a tap only calls `onSelect`, and the
 * mark moves once `current` comes back changed. The mark is rendered inside the chosen tab, so it
 * is at its new place at once; the layout effect then lets it glide there from the old tab and
 * scrolls the new one into view.
 */
import { useLayoutEffect, useRef } from "react";
import styles from "./TabBar.module.css";

interface TabBarProps<Tab extends string | number> {
  readonly tabs: readonly { readonly tab: Tab; readonly name: string }[];
  readonly current: Tab;
  readonly onSelect: (tab: Tab) => void;
  /** They fill the bar. Else each is as wide as its name, and the bar scrolls. */
  readonly isEven?: boolean;
}

/** The names of views that take turns, at the `bottom` of a page's bar. `TabPanel` holds each view. */
export function TabBar<Tab extends string | number>(props: TabBarProps<Tab>) {
  const { tabs, current, onSelect, isEven = false } = props;
  const bar = useRef<HTMLDivElement>(null);
  const mark = useRef<HTMLSpanElement>(null);
  const index = tabs.findIndex(({ tab }) => tab === current);
  const lastIndex = useRef(index);

  useLayoutEffect(() => {
    // The buttons are the bar's only children, in the order of `tabs`, so an index finds its
    // element. An index of -1, when `current` is not among them, finds none.
    const [from, to] = [lastIndex.current, index].map((each) => bar.current?.children[each]);
    lastIndex.current = index;
    if (!from || !to || from === to) return;
    // From a middle at 50 to one at 150 this is -100: the mark starts 100px to the left and glides
    // to 0.
    const distance = middle(from) - middle(to);
    mark.current?.animate({ translate: [`${distance}px`, "0px"] }, GLIDE);
    to.scrollIntoView({ behavior: "smooth", block: "nearest", inline: "center" });
  }, [index]);

  return (
    <div ref={bar} className={isEven ? styles.even : styles.scrolling} role="tablist">
      {tabs.map(({ tab, name }, place) => (
        <button
          key={tab}
          type="button"
          role="tab"
          className={styles.tab}
          aria-selected={place === index}
          onClick={() => onSelect(tab)}
        >
          <span className={styles.name}>{name}</span>
          {place === index && <span ref={mark} className={styles.mark} />}
        </button>
      ))}
    </div>
  );
}

const GLIDE = { duration: 250, easing: "cubic-bezier(0.2, 0.7, 0.3, 1)" };

function middle(tab: Element): number {
  const { left, width } = tab.getBoundingClientRect();
  return left + width / 2;
}
