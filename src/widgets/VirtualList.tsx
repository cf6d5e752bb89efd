import { useVirtualizer } from "@tanstack/react-virtual";
import {
  type Key,
  type ReactNode,
  type Ref,
  useDeferredValue,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from "react";
import { useGlide } from "./useGlide";
import styles from "./VirtualList.module.css";
import { keptRows, leastAhead, useRowsInTime } from "./virtual_rows";

interface VirtualListProps {
  readonly count: number;
  /**
   * Keeps a row's view with its data when others come before it. As long as the rows keep their order
   * this is the same function; with another one, they glide to their new places.
   */
  readonly keyOf: (index: number) => Key;
  /** About how high a row is, in pixels; what is drawn is measured. */
  readonly rowHeight: number;
  readonly children: (index: number) => ReactNode;
  /** Follows the last row. */
  readonly end?: ReactNode;
  /** Called when the last row is drawn, which is some rows before it comes into sight. */
  readonly onEndNear?: () => void;
  readonly ref?: Ref<VirtualListHandle>;
}

export interface VirtualListHandle {
  /** Brings a row to the top. */
  scrollToIndex(index: number): void;
}

/** A list of any length that draws no more rows than are in sight. It takes the room it is given. */
export function VirtualList(props: VirtualListProps) {
  const { count, keyOf, rowHeight, children, end, onEndNear, ref } = props;
  const scroller = useRef<HTMLDivElement>(null);
  const [rowsKeep] = useState(keptRows);
  // It opens with hardly more than fits on the screen, and draws the rest when that shows.
  const overscan = useDeferredValue(leastAhead + 3, 1);
  const list = useVirtualizer({
    count,
    getItemKey: keyOf,
    getScrollElement: () => scroller.current,
    estimateSize: () => rowHeight,
    overscan,
    rangeExtractor: rowsKeep,
    useFlushSync: false,
    directDomUpdates: true,
    directDomUpdatesMode: "position",
  });
  useRowsInTime(scroller, list);
  const rows = list.getVirtualItems();
  useGlide(rows, keyOf, scroller);
  const isEndNear = (rows.at(-1)?.index ?? -1) === count - 1;
  useEffect(() => {
    if (isEndNear) onEndNear?.();
  }, [isEndNear, onEndNear]);
  useImperativeHandle(
    ref,
    () => ({
      scrollToIndex: (index) => list.scrollToIndex(index, { align: "start", behavior: "smooth" }),
    }),
    [list],
  );

  return (
    <div ref={scroller} className={styles.scroller}>
      <ul ref={list.containerRef} className={styles.rows}>
        {rows.map(({ key, index }) => (
          <li
            key={key}
            ref={list.measureElement}
            data-index={index}
            aria-setsize={count}
            aria-posinset={index + 1}
            className={styles.row}
          >
            {children(index)}
          </li>
        ))}
      </ul>
      {end}
    </div>
  );
}
