/** How the list of messages behaves where its library has no answer. */
import { type RefObject, useEffect } from "react";
import { whenPainted } from "~/common/when_idle";
import type { RowVirtualizer } from "~/widgets/useVirtualRows";
import { bottomThreshold } from "./useVisibleMsgs";

type Scroller = RefObject<HTMLDivElement | null>;

/** A keyboard or a growing composer takes room from below, and the messages make way for it. */
export function useRoomFromBelow(scroller: Scroller, list: RowVirtualizer): void {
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
  }, [scroller, list]);
}

function isAtEnd({ scrollHeight, clientHeight, scrollTop }: HTMLElement): boolean {
  return scrollHeight - clientHeight - scrollTop <= 1;
}

/** Who unfolds the newest message goes on reading where it was folded, and not at its end. */
export function useUnfoldingInPlace(scroller: Scroller, list: RowVirtualizer): void {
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
