import { useCallback } from "react";
import { type RowVirtualizer, useVirtualRows } from "~/widgets/useVirtualRows";
import type { MsgListEntry } from "./msg_list_entries";
import { useRoomFromBelow, useUnfoldingInPlace } from "./msg_list_scrolling";
import { bottomThreshold } from "./useVisibleMsgs";

/** Room above the first message for its time and the loading sign, in pixels. */
export const headHeight = 64;

interface MsgListOptions {
  readonly entries: readonly MsgListEntry[];
  /** At the bottom, new messages scroll into view. */
  readonly isFollowing: boolean;
  /** Other messages may be in view. */
  readonly onMove: (list: RowVirtualizer) => void;
}

/**
 * The scrolling of the messages. It begins at the newest one. Whatever comes, goes or grows elsewhere,
 * what is being read stays where it is.
 */
export function useMsgList({ entries, isFollowing, onMove }: MsgListOptions) {
  const { scroller, list } = useVirtualRows({
    count: entries.length,
    getItemKey: useCallback((index: number) => entries[index]?.key ?? "", [entries]),
    estimateSize,
    firstAhead: 2, // a chat opens with hardly more than fits on the screen
    paddingStart: headHeight,
    paddingEnd: 8,
    scrollPaddingStart: 50,
    initialOffset: (list) => list.getTotalSize(),
    anchorTo: "end",
    followOnAppend: isFollowing,
    scrollEndThreshold: bottomThreshold,
    onChange: onMove,
  });

  useRoomFromBelow(scroller, list);
  useUnfoldingInPlace(scroller, list);
  return { scroller, list };
}

/** Measured sizes replace it; one that knew the texts would be no better and cost more. */
const estimateSize = () => 72;
