/*
 * After each commit, compares where rows start now with where the commit before had them, kept in
 * one ref, and animates those that moved or are new.
 */
import type { VirtualItem } from "@tanstack/react-virtual";
import { type RefObject, useLayoutEffect, useRef } from "react";
import { moveBriefly } from "~/common/move_briefly";

const GLIDE = { duration: 220, easing: "cubic-bezier(0.2, 0.7, 0.3, 1)" };

/** Rows glide to their new places when `order` is another one; one that comes into view fades in. */
export function useGlide(
  rows: readonly VirtualItem[],
  order: unknown,
  scroller: RefObject<HTMLElement | null>,
): void {
  const before = useRef({ order, starts: new Map<unknown, number>() });

  useLayoutEffect(() => {
    const { order: lastOrder, starts } = before.current;
    // Stored ahead of the returns below, so that a commit without a glide still leaves fresh
    // places for the next one to compare with.
    before.current = { order, starts: new Map(rows.map(({ key, start }) => [key, start])) };
    if (order === lastOrder || starts.size === 0) return;
    if (matchMedia("(prefers-reduced-motion: reduce)").matches) return;
    for (const { key, index, start } of rows) {
      // A row that went from 120 to 40 begins at translateY(80px) and ends in place.
      const from = starts.get(key);
      if (from === start) continue;
      const row = scroller.current?.querySelector<HTMLElement>(`[data-index="${index}"]`);
      if (!row) continue;
      if (from === undefined) moveBriefly(row, { opacity: [0, 1] }, GLIDE);
      else moveBriefly(row, { transform: [`translateY(${from - start}px)`, "none"] }, GLIDE);
    }
  });
}
