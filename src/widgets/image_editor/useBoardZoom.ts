import { useState } from "react";
import { within } from "~/base/within";
import type { FingersMove } from "~/common/fingers";
import type { Board } from "./board";

const LEAST_SCALE = 0.5;
/** Beyond the size at which the board covers the screen. */
const MOST_COVERING = 8.1;

/** A board that can be moved and made larger, in the middle of its stage. */
export function useBoardZoom({ width, height }: Board) {
  const [{ x, y, scale }, setView] = useState({ x: 0, y: 0, scale: 1 });
  const zoom = (stage: Element, moved: FingersMove) => {
    const area = stage.getBoundingClientRect();
    const most = MOST_COVERING * Math.max(area.width / width, area.height / height);
    const atX = moved.x - area.left - area.width / 2;
    const atY = moved.y - area.top - area.height / 2;
    setView((view) => {
      const scale = within(view.scale * moved.zoom, LEAST_SCALE, most);
      const factor = scale / view.scale;
      // It can't get lost beside the screen.
      const mostX = (width * scale) / 2;
      const mostY = (height * scale) / 2;
      return {
        scale,
        x: within(atX - (atX - moved.dx - view.x) * factor, -mostX, mostX),
        y: within(atY - (atY - moved.dy - view.y) * factor, -mostY, mostY),
      };
    });
  };
  return { transform: `translate(${x}px, ${y}px) scale(${scale})`, zoom };
}
