import { type Range, useVirtualizer } from "@tanstack/react-virtual";
import { useCallback, useDeferredValue, useRef, useState } from "react";
import type { MsgListEntry } from "./msg_list_entries";
import { useRoomFromBelow, useRowsInTime, useUnfoldingInPlace } from "./msg_list_scrolling";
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
  const overscan = useDeferredValue(leastAhead + 3, 2);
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
    useFlushSync: false,
    directDomUpdatesMode: "position",
    onChange: onMove,
  });

  useRowsInTime(scroller, list);
  useRoomFromBelow(scroller, list);
  useUnfoldingInPlace(scroller, list);
  return { scroller, list };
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
