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
 */
export function placeBeside(
  anchor: Box,
  size: { readonly width: number; readonly height: number },
  room: Box,
) {
  const [right, bottom] = [anchor.left + anchor.width, anchor.top + anchor.height];
  const toLeft = anchor.left - room.left > room.left + room.width - right;
  const up = anchor.top - room.top > room.top + room.height - bottom;
  const left = toLeft ? right - size.width : anchor.left;
  const top = up ? anchor.top - GAP - size.height : bottom + GAP;
  return {
    left: Math.max(room.left, Math.min(left, room.left + room.width - size.width)),
    top: Math.max(room.top, Math.min(top, room.top + room.height - size.height)),
    transformOrigin: `${up ? "bottom" : "top"} ${toLeft ? "right" : "left"}`,
  };
}
