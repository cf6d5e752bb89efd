import { type Key, useDeferredValue, useLayoutEffect, useReducer, useRef, useState } from "react";
import { type ListShape, RowScroll } from "./row_scroll";

interface RowScrollOptions extends ListShape {
  /** What tells each row from the others, from the top: another array whenever these change. */
  readonly keys: readonly Key[];
  /** About how high a row is, in pixels; what is drawn is measured. */
  readonly rowHeight: number;
  /** At the bottom of a list that begins there, new rows scroll into view. */
  readonly isFollowing?: boolean;
  /** Other rows may be in view. */
  readonly onMove?: (list: RowScroll) => void;
}

/** So many rows are ready on either side of the screen; a list opens with hardly more than fits on it. */
const AHEAD = 6;
const FIRST_AHEAD = 1;

/** The scrolling of a list of any length, with the range of the rows that are to be drawn. */
export function useRowScroll(options: RowScrollOptions) {
  const { keys, rowHeight, isFollowing = true, onMove } = options;
  const [, draw] = useReducer((count: number) => count + 1, 0);
  const moved = useRef(onMove);
  moved.current = onMove;
  const [list] = useState(() => new RowScroll(options, draw, () => moved.current?.(list)));
  list.rowsSet(keys, rowHeight, isFollowing);
  const drawn = list.range(useDeferredValue(AHEAD, FIRST_AHEAD));
  useLayoutEffect(() => list.settle(drawn));
  return { list, range: list.inOrder(drawn) };
}
