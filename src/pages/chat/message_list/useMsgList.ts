import { type Range, useVirtualizer } from "@tanstack/react-virtual";
import { type RefObject, useCallback, useDeferredValue, useEffect, useRef, useState } from "react";
import { whenPainted } from "../../../common/when_idle";
import type { MsgListEntry } from "./msg_list_entries";
import { bottomThreshold, type MsgVirtualizer } from "./useVisibleMsgs";

/** Room above the first message for its time and the loading sign, in pixels. */
export const headHeight = 64;

interface MsgListOptions {
  readonly entries: readonly MsgListEntry[];
  /** At the bottom, new messages scroll into view. */
  readonly isFollowing: boolean;
  /** Other messages may be in view. */
  readonly onMove: (list: MsgVirtualizer) => void;
}

/**
 * The scrolling of the messages. It begins at the newest one. Whatever comes, goes or grows elsewhere,
 * what is being read stays where it is.
 */
export function useMsgList({ entries, isFollowing, onMove }: MsgListOptions) {
  const scroller = useRef<HTMLDivElement>(null);
  const [rowsKeep] = useState(keptRows);
  // A chat opens with hardly more than fits on the screen, and draws the rest when that shows.
  const overscan = useDeferredValue(leastAhead + 5, 2);
  const list = useVirtualizer({
    count: entries.length,
    getItemKey: useCallback((index: number) => entries[index]?.key ?? "", [entries]),
    getScrollElement: () => scroller.current,
    estimateSize,
    overscan,
    rangeExtractor: rowsKeep,
    paddingStart: headHeight,
    paddingEnd: 8,
    scrollPaddingStart: 50,
    initialOffset: (list) => list.getTotalSize(),
    anchorTo: "end",
    followOnAppend: isFollowing,
    scrollEndThreshold: bottomThreshold,
    directDomUpdates: true,
    directDomUpdatesMode: "position",
    onChange: onMove,
  });

  // A keyboard or a growing composer takes room from below, and the messages make way for it.
  useEffect(() => {
    const element = scroller.current;
    if (!element) return;
    let height = element.clientHeight;
    let offset = element.scrollTop;
    let countAtEnd: number | undefined = list.options.count;
    // A list that has grown is moved by the browser if it was near its end; that isn't its place.
    const remember = () => {
      if (element.clientHeight !== height) return;
      offset = element.scrollTop;
      countAtEnd = isAtEnd(element) ? list.options.count : undefined;
    };
    const observer = new ResizeObserver(() => {
      const grownBy = element.clientHeight - height;
      if (grownBy === 0) return;
      height += grownBy;
      offset = Math.max(offset, element.scrollTop) - grownBy;
      if (list.options.count === countAtEnd || isAtEnd(element)) list.scrollToEnd();
      else list.scrollToOffset(offset);
    });
    observer.observe(element);
    // Before the list draws rows, or this would lay them out once more.
    element.addEventListener("scroll", remember, { capture: true, passive: true });
    return () => {
      observer.disconnect();
      element.removeEventListener("scroll", remember, { capture: true });
    };
  }, [list]);

  useUnfoldingInPlace(scroller, list);
  return { scroller, list };
}

/** Who unfolds the newest message goes on reading where it was folded, and not at its end. */
function useUnfoldingInPlace(scroller: RefObject<HTMLDivElement | null>, list: MsgVirtualizer) {
  useEffect(() => {
    const element = scroller.current;
    if (!element) return;
    const endLeave = async ({ target }: MouseEvent) => {
      if (!(target instanceof Element && target.closest("[aria-expanded='false']"))) return;
      list.scrollToOffset(element.scrollTop); // ends a movement that is still under way
      list.options.scrollEndThreshold = -1;
      await whenPainted();
      list.options.scrollEndThreshold = bottomThreshold;
    };
    element.addEventListener("click", endLeave, { capture: true });
    return () => element.removeEventListener("click", endLeave, { capture: true });
  }, [scroller, list]);
}

/** So many rows are ready on either side of the screen. */
const leastAhead = 6;

/**
 * Rows come in some at a time, and those that are out of view leave with the same change: what a change
 * costs hardly depends on how many they are.
 */
function keptRows() {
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

/** Measured sizes replace it; one that knew the texts would be no better and cost more. */
const estimateSize = () => 72;

function isAtEnd({ scrollHeight, clientHeight, scrollTop }: HTMLElement): boolean {
  return scrollHeight - clientHeight - scrollTop <= 1;
}
