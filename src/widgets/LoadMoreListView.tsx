import { type ReactNode, type TouchEvent, type UIEvent, useRef } from "react";
import styles from "./LoadMoreListView.module.css";

interface LoadMoreListViewProps {
  /** One scrolling list. */
  readonly children: ReactNode;
  /** How close an end is near, in pixels. */
  readonly threshold?: number;
  /** The list comes near its top, or is pulled there. Called with every such movement. */
  readonly onReachTop?: () => void;
  /** The same at the bottom. */
  readonly onReachBottom?: () => void;
  /** A finger begins to move the list. */
  readonly onDragStart?: () => void;
}

/**
 * Watches a list that grows at both its ends, as messages do; all others are a `PagedList`. Pulling at an
 * end that is already reached asks again: after a failure, or where everything fits on the screen, nothing
 * else would.
 */
export function LoadMoreListView(props: LoadMoreListViewProps) {
  const { children, threshold = 100, onReachTop, onReachBottom, onDragStart } = props;
  const around = useRef<HTMLDivElement>(null);
  const lastOffset = useRef(0);
  const finger = useRef({ y: 0, isDragging: false });

  const scrolled = ({ target }: UIEvent) => {
    const list = around.current?.firstElementChild;
    if (!list || list !== target) return; // something inside a row
    const { toTop, toBottom } = distances(list);
    const isDown = toBottom < lastOffset.current;
    lastOffset.current = toBottom;
    if (isDown && toBottom <= threshold) onReachBottom?.();
    if (!isDown && toTop <= threshold) onReachTop?.();
  };

  /** Towards the bottom is positive. */
  const pulled = (distance: number) => {
    const list = around.current?.firstElementChild;
    if (!list) return;
    const { toTop, toBottom } = distances(list);
    if (distance < 0 && toTop <= 1) onReachTop?.();
    if (distance > 0 && toBottom <= 1) onReachBottom?.();
  };

  const touchStarted = ({ touches }: TouchEvent) => {
    finger.current = { y: touches[0]?.clientY ?? 0, isDragging: false };
  };
  const touchMoved = ({ touches }: TouchEvent) => {
    const { y, isDragging } = finger.current;
    const nowY = touches[0]?.clientY ?? 0;
    finger.current = { y: nowY, isDragging: true };
    if (!isDragging) onDragStart?.();
    pulled(y - nowY);
  };

  return (
    <div
      ref={around}
      className={styles.around}
      onScrollCapture={scrolled}
      onWheel={({ deltaY }) => pulled(deltaY)}
      onTouchStart={touchStarted}
      onTouchMove={touchMoved}
    >
      {children}
    </div>
  );
}

/** It counts from its end upwards, below zero. Heights are rounded, so at an end up to 1 is left. */
function distances({ scrollHeight, clientHeight, scrollTop }: Element) {
  return { toTop: scrollHeight - clientHeight + scrollTop, toBottom: -scrollTop };
}
