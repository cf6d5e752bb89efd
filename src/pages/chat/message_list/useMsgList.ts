import { useDeferredValue, useLayoutEffect, useReducer, useRef, useState } from "react";
import type { MsgListEntry } from "./msg_list_entries";
import { MsgScroll } from "./msg_scroll";

interface MsgListOptions {
  readonly entries: readonly MsgListEntry[];
  /** At the bottom, new messages scroll into view. */
  readonly isFollowing: boolean;
  /** Other messages may be in view. */
  readonly onMove: (list: MsgScroll) => void;
}

/** So many messages are ready on either side of the screen; a chat opens with hardly more than fits on it. */
const AHEAD = 6;
const FIRST_AHEAD = 1;

/** The scrolling of the messages, with the range of those that are to be drawn. */
export function useMsgList({ entries, isFollowing, onMove }: MsgListOptions) {
  const [, draw] = useReducer((count: number) => count + 1, 0);
  const moved = useRef(onMove);
  moved.current = onMove;
  const [list] = useState(() => new MsgScroll(draw, () => moved.current(list)));
  list.entriesSet(entries, isFollowing);
  const range = list.range(useDeferredValue(AHEAD, FIRST_AHEAD));
  useLayoutEffect(() => list.settle(range));
  return { list, range };
}
