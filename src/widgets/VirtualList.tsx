import { type Key, type ReactNode, type Ref, useEffect, useImperativeHandle } from "react";
import { useGlide } from "./useGlide";
import { useVirtualRows } from "./useVirtualRows";
import styles from "./VirtualList.module.css";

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
  const { scroller, list } = useVirtualRows({ count, keyOf, rowHeight });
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
    <div ref={scroller} className={styles.scroller} data-pulls>
      <ul className={styles.rows}>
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
