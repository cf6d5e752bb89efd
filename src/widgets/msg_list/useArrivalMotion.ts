import { type Key, useLayoutEffect, useRef } from "react";
import { moveBriefly } from "~/common/move_briefly";
import type { RowScroll } from "~/widgets/row_list/row_scroll";

/** More at once, as after a lost connection, is shown without any motion. */
const HIGHEST_PX = 600;

/**
 * At the bottom of the list a new message pushes the others up. The list has scrolled there already: only
 * what is seen of it lags behind. Gives a ref for the element that holds the rows.
 */
export function useArrivalMotion(list: RowScroll, newest: Key | undefined) {
  const rows = useRef<HTMLOListElement>(null);
  const drawn = useRef({ newest, size: list.wholeHeight });
  useLayoutEffect(() => {
    const before = drawn.current;
    drawn.current = { newest, size: list.wholeHeight };
    if (!before.newest || before.newest === newest) return;

    const risenBy = drawn.current.size - before.size;
    if (risenBy <= 0 || risenBy > HIGHEST_PX || !list.isAtBeginning) return;
    if (!rows.current) return;
    moveBriefly(rows.current, [{ transform: `translateY(${risenBy}px)` }, { transform: "none" }], {
      duration: 250,
      easing: "cubic-bezier(0.2, 0.7, 0.3, 1)",
      composite: "add", // to those that are still on their way
    });
  });
  return rows;
}
