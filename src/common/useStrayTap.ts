import { type MouseEvent, useLayoutEffect, useRef } from "react";

/** The second tap of two quick ones comes sooner. Nobody answers that fast to what has just moved there. */
const TOO_SOON_MS = 400;

/** The latest tap in the list. */
interface Tap {
  readonly rows: readonly unknown[];
  readonly index: number;
  /** Where the tapped row lay. */
  readonly place: DOMRect;
  /** Since when another row may lie there. */
  movedAt: number;
}

/**
 * For a list whose rows move up when one goes, where a second tap would take away the next one as well. Gives
 * its element what drops such a tap. `rows` tells the rows from one another, and is another array whenever
 * they change; the element's children are those from `first` on.
 */
export function useStrayTap(rows: readonly unknown[], first = 0) {
  const latest = useRef<Tap>(undefined);
  const before = useRef(rows);
  useLayoutEffect(() => {
    const { current: tap } = latest;
    if (tap && rows[tap.index] !== before.current[tap.index]) tap.movedAt = performance.now();
    before.current = rows;
  }, [rows]);

  const onClickCapture = (event: MouseEvent<HTMLElement>) => {
    const { target, currentTarget, clientX: x, clientY: y, detail, timeStamp } = event;
    if (detail === 0) return; // of a keyboard or a screen reader
    const drawn = [...currentTarget.children];
    const position = drawn.findIndex((row) => row.contains(target as Node));
    const place = drawn[position]?.getBoundingClientRect();
    if (!place) return;

    const index = first + position;
    const { current: tap } = latest;
    const hasMovedUp =
      tap &&
      rows[index] !== tap.rows[tap.index] &&
      tap.rows.includes(rows[index]) &&
      timeStamp - tap.movedAt < TOO_SOON_MS;
    if (hasMovedUp && isWithin(tap.place, x, y)) {
      event.preventDefault();
      event.stopPropagation();
    } else {
      latest.current = { rows, index, place, movedAt: Number.NEGATIVE_INFINITY };
    }
  };
  return { onClickCapture };
}

function isWithin({ left, right, top, bottom }: DOMRect, x: number, y: number): boolean {
  return left <= x && x < right && top <= y && y < bottom;
}
