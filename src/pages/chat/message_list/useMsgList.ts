import { useVirtualizer } from "@tanstack/react-virtual";
import { useCallback, useEffect, useRef } from "react";
import type { MsgListEntry } from "./msg_list_entries";

/** Room above the first message for its time and the loading sign, in pixels. */
export const headHeight = 64;

/** Who is no further than this from the newest message is still at the bottom, in pixels. */
export const bottomThreshold = 100;

interface MsgListOptions {
  readonly entries: readonly MsgListEntry[];
  /** At the bottom, new messages scroll into view. */
  readonly isFollowing: boolean;
}

/**
 * The scrolling of the messages. It begins at the newest one. Whatever comes, goes or grows elsewhere,
 * what is being read stays where it is.
 */
export function useMsgList({ entries, isFollowing }: MsgListOptions) {
  const scroller = useRef<HTMLDivElement>(null);
  const list = useVirtualizer({
    count: entries.length,
    getItemKey: useCallback((index: number) => entries[index]?.msgId ?? "", [entries]),
    getScrollElement: () => scroller.current,
    estimateSize,
    overscan: 6,
    paddingStart: headHeight,
    paddingEnd: 8,
    scrollPaddingStart: 50,
    initialOffset: (list) => list.getTotalSize(),
    anchorTo: "end",
    followOnAppend: isFollowing,
    scrollEndThreshold: bottomThreshold,
    directDomUpdates: true,
    directDomUpdatesMode: "position",
  });

  // A keyboard or a growing composer takes room from below, and the messages make way for it.
  useEffect(() => {
    const element = scroller.current;
    if (!element) return;
    let height = element.clientHeight;
    let offset = element.scrollTop;
    // A list that has grown is moved by the browser if it was near its end; that isn't its place.
    const remember = () => {
      if (element.clientHeight === height) offset = element.scrollTop;
    };
    const observer = new ResizeObserver(() => {
      const grownBy = element.clientHeight - height;
      if (grownBy === 0) return;
      height += grownBy;
      offset = Math.max(offset, element.scrollTop) - grownBy;
      list.scrollToOffset(offset);
    });
    observer.observe(element);
    element.addEventListener("scroll", remember, { passive: true });
    return () => {
      observer.disconnect();
      element.removeEventListener("scroll", remember);
    };
  }, [list]);

  return { scroller, list };
}

/** Measured sizes replace it; one that knew the texts would be no better and cost more. */
const estimateSize = () => 72;
