import type { Point } from "~/common/useLongPress";

interface Rect {
  readonly left: number;
  readonly top: number;
  readonly width: number;
  readonly height: number;
}

const MARGIN = 8;

/**
 * Where a menu opened at a point of the window lies in its room: on the side with more space,
 * and always wholly inside. It grows out of the corner next to the point.
 */
export function placeMenu(
  point: Point,
  menu: { readonly width: number; readonly height: number },
  room: Rect,
) {
  const x = point.x - room.left;
  const y = point.y - room.top;
  const toLeft = x > room.width - x;
  const up = y > room.height - y;
  return {
    left: within(toLeft ? x - menu.width : x, room.width - menu.width),
    top: within(up ? y - menu.height : y, room.height - menu.height),
    transformOrigin: `${up ? "bottom" : "top"} ${toLeft ? "right" : "left"}`,
  };
}

function within(start: number, space: number): number {
  return Math.max(MARGIN, Math.min(start, space - MARGIN));
}
