import { useVirtualizer } from "@tanstack/react-virtual";
import { type Key, type ReactNode, useRef } from "react";
import styles from "./VirtualList.module.css";

interface VirtualListProps {
  readonly count: number;
  /** Keeps a row's view with its data when others come before it. */
  readonly keyOf: (index: number) => Key;
  /** About how high a row is, in pixels; what is drawn is measured. */
  readonly rowHeight: number;
  readonly children: (index: number) => ReactNode;
}

/** A list of any length that draws no more rows than are in sight. It takes the room it is given. */
export function VirtualList({ count, keyOf, rowHeight, children }: VirtualListProps) {
  const scroller = useRef<HTMLDivElement>(null);
  const rows = useVirtualizer({
    count,
    getItemKey: keyOf,
    getScrollElement: () => scroller.current,
    estimateSize: () => rowHeight,
    overscan: 8,
  });

  return (
    <div ref={scroller} className={styles.scroller}>
      <ul className={styles.rows} style={{ height: rows.getTotalSize() }}>
        {rows.getVirtualItems().map(({ key, index, start }) => (
          <li
            key={key}
            ref={rows.measureElement}
            data-index={index}
            aria-setsize={count}
            aria-posinset={index + 1}
            className={styles.row}
            style={{ transform: `translateY(${start}px)` }}
          >
            {children(index)}
          </li>
        ))}
      </ul>
    </div>
  );
}
