import { type MouseEvent, useLayoutEffect, useRef } from "react";

/** The second tap of two quick ones comes sooner. Nobody answers that fast to what has just moved there. */
const TOO_SOON_MS = 400;

/** The latest tap in the list. */
interface Tap {
  readonly row: unknown;
  /** Where that row lay. */
  readonly place: DOMRect;
  /** When it left the list. News that only bring another order are no reason to drop a tap. */
  goneAt?: number;
}

/**
 * For a list whose rows move up when one goes, where a second tap would take away the next one as well. Gives
 * its element what drops such a tap. `rows` tells the rows from one another, and is another array whenever
 * they change; the element's children are those from `first` on.
 */
export function useStrayTap(rows: readonly unknown[], first = 0) {
  const latest = useRef<Tap>(undefined);
  useLayoutEffect(() => {
    const { current: tap } = latest;
    if (tap && !rows.includes(tap.row)) tap.goneAt ??= performance.now();
  }, [rows]);

  const onClickCapture = (event: MouseEvent<HTMLElement>) => {
    const { target, currentTarget, clientX: x, clientY: y, detail, timeStamp } = event;
    if (detail === 0) return; // of a keyboard or a screen reader
    const { current: tap } = latest;
    const isTooSoon = tap?.goneAt !== undefined && timeStamp - tap.goneAt < TOO_SOON_MS;
    if (isTooSoon && isWithin(tap.place, x, y)) {
      event.preventDefault();
      event.stopPropagation();
      return;
    }
    const drawn = [...currentTarget.children];
    const position = drawn.findIndex((row) => row.contains(target as Node));
    const place = drawn[position]?.getBoundingClientRect();
    if (place) latest.current = { row: rows[first + position], place };
  };
  return { onClickCapture };
}

function isWithin({ left, right, top, bottom }: DOMRect, x: number, y: number): boolean {
  return left <= x && x < right && top <= y && y < bottom;
}
