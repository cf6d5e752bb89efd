import { type Key, type RefObject, useLayoutEffect, useRef } from "react";
import { moveBriefly } from "~/common/move_briefly";
import type { RowScroll } from "./row_scroll";

const GLIDE = { duration: 220, easing: "cubic-bezier(0.2, 0.7, 0.3, 1)" };

interface GlideOptions {
  /** Holds the rows that are drawn. */
  readonly rows: RefObject<HTMLElement | null>;
  readonly list: RowScroll;
  /** Those of the drawn rows, the first of which has this index. */
  readonly keys: readonly Key[];
  readonly first: number;
  readonly order: unknown;
}

/** Rows glide to their new places when `order` is another one; one that comes into view fades in. */
export function useGlide({ rows, list, keys, first, order }: GlideOptions): void {
  const before = useRef({ order, tops: new Map<Key, number>() });

  useLayoutEffect(() => {
    const { order: lastOrder, tops } = before.current;
    before.current = {
      order,
      tops: new Map(keys.map((key, position) => [key, list.steadyDistanceOf(first + position)])),
    };
    if (order === lastOrder || tops.size === 0) return;
    [...before.current.tops].forEach(([key, top], position) => {
      const from = tops.get(key);
      const row = rows.current?.children[position] as HTMLElement | undefined;
      if (from === top || !row) return;
      if (from === undefined) moveBriefly(row, { opacity: [0, 1] }, GLIDE);
      else moveBriefly(row, { transform: [`translateY(${from - top}px)`, "none"] }, GLIDE);
    });
  });
}
