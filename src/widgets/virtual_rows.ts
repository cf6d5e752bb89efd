/** How lists that draw only the rows around the screen stay smooth while they are scrolled. */
import type { Range, Virtualizer } from "@tanstack/react-virtual";
import { type RefObject, useEffect, useReducer } from "react";
import { flushSync } from "react-dom";

/** So many rows are ready on either side of the screen. */
export const leastAhead = 6;

/**
 * Rows come in some at a time, and those that are out of view leave with the same change: what a change
 * costs hardly depends on how many they are.
 */
export function keptRows() {
  let kept = { startIndex: 0, endIndex: -1 };
  return ({ startIndex, endIndex, count, overscan }: Range): number[] => {
    const first = Math.max(0, startIndex - leastAhead);
    const last = Math.min(count - 1, endIndex + leastAhead);
    if (first < kept.startIndex || last > kept.endIndex || kept.endIndex >= count) {
      kept = {
        startIndex: Math.max(0, startIndex - overscan),
        endIndex: Math.min(count - 1, endIndex + overscan),
      };
    }
    return Array.from(
      { length: kept.endIndex - kept.startIndex + 1 },
      (_, offset) => kept.startIndex + offset,
    );
  };
}

/** Rows are drawn between two frames, unless the list was thrown so fast that it has come past them. */
export function useRowsInTime<Row extends Element>(
  scroller: RefObject<HTMLElement | null>,
  list: Virtualizer<HTMLDivElement, Row>,
): void {
  const [, draw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    const element = scroller.current;
    const catchUp = () => {
      if (!isScreenDrawn(list)) flushSync(draw);
    };
    element?.addEventListener("scroll", catchUp, { passive: true });
    return () => element?.removeEventListener("scroll", catchUp);
  }, [scroller, list]);
}

function isScreenDrawn<Row extends Element>(list: Virtualizer<HTMLDivElement, Row>): boolean {
  const { range, options, elementsCache } = list;
  const isDrawn = (index: number) => elementsCache.has(options.getItemKey(index));
  return !range || (isDrawn(range.startIndex) && isDrawn(range.endIndex));
}
