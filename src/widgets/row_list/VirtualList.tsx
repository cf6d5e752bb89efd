import {
  type Key,
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useMemo,
  useRef,
} from "react";
import { useStrayTap } from "~/common/useStrayTap";
import { useGlide } from "./useGlide";
import { useRowScroll } from "./useRowScroll";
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
  const keys = useMemo(() => Array.from({ length: count }, (_, i) => keyOf(i)), [count, keyOf]);
  const { list, range } = useRowScroll({ beginsAt: "top", keys, rowHeight });
  const drawn = keys.slice(range.first, range.last + 1);
  const rows = useRef<HTMLUListElement>(null);
  useGlide({ rows, list, keys: drawn, first: range.first, order: keyOf });
  const strayTap = useStrayTap(keys, range.first);
  const isEndNear = range.last === count - 1;
  useEffect(() => {
    if (isEndNear) onEndNear?.();
  }, [isEndNear, onEndNear]);
  useImperativeHandle(ref, () => ({ scrollToIndex: (index) => list.glideTo(index) }), [list]);

  return (
    <div ref={list.scrollerWatch} className={styles.scroller} data-pulls>
      <div className={styles.room}>
        <ul ref={rows} className={styles.rows} {...strayTap}>
          {drawn.map((key, position) => {
            const index = range.first + position;
            return (
              <li
                key={key}
                ref={list.rowWatch}
                data-index={index}
                aria-setsize={count}
                aria-posinset={index + 1}
                className={styles.row}
              >
                {children(index)}
              </li>
            );
          })}
        </ul>
      </div>
      {end}
    </div>
  );
}
