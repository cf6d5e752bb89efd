/** A part of the window, in its coordinates. */
export interface Box {
  readonly left: number;
  readonly top: number;
  readonly width: number;
  readonly height: number;
}

const GAP = 4;

/**
 * Where a menu or hint of this size stands that belongs to something on the screen: above or below it,
 * wherever there is more room, and always wholly inside `room`. It grows out of the corner next to it.
 * Where it can't but cover that, it keeps to the right, clear of the picture and the name of a row.
 */
export function placeBeside(
  anchor: Box,
  size: { readonly width: number; readonly height: number },
  room: Box,
) {
  const [right, bottom] = [anchor.left + anchor.width, anchor.top + anchor.height];
  const toLeft = anchor.left - room.left > room.left + room.width - right;
  const up = anchor.top - room.top > room.top + room.height - bottom;
  const lastLeft = room.left + room.width - size.width;
  const lastTop = room.top + room.height - size.height;
  const wanted = up ? anchor.top - GAP - size.height : bottom + GAP;
  const top = Math.max(room.top, Math.min(wanted, lastTop));
  const covers = top < bottom && top + size.height > anchor.top;
  const left = covers ? lastLeft : toLeft ? right - size.width : anchor.left;
  return {
    left: Math.max(room.left, Math.min(left, lastLeft)),
    top,
    transformOrigin: `${up ? "bottom" : "top"} ${toLeft ? "right" : "left"}`,
  };
}
