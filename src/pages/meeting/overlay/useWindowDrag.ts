import { type PointerEvent, useRef } from "react";
import { frameRect } from "~/common/frame";

/** More than a tap moves. */
const SLACK_PX = 10;

/**
 * Handlers for what fills a small window: a tap runs `onTap`, and a finger that moves takes the window along.
 * Where that lies is known only to its style, which also keeps it on the screen.
 */
export function useWindowDrag(onTap: () => void) {
  const grip = useRef({ x: 0, y: 0 });
  const start = useRef({ x: 0, y: 0 });
  const isDragged = useRef(false);
  return {
    onPointerDown({ currentTarget, pointerId, clientX: x, clientY: y }: PointerEvent) {
      currentTarget.setPointerCapture(pointerId);
      const { left, top } = currentTarget.getBoundingClientRect();
      grip.current = { x: x - left, y: y - top };
      start.current = { x, y };
      isDragged.current = false;
    },
    onPointerMove({ currentTarget, pointerId, clientX: x, clientY: y }: PointerEvent) {
      if (!currentTarget.hasPointerCapture(pointerId)) return;
      isDragged.current ||= Math.hypot(x - start.current.x, y - start.current.y) > SLACK_PX;
      const { parentElement: window } = currentTarget;
      if (!isDragged.current || !window) return;
      const { left, top } = frameRect();
      window.style.setProperty("--x", `${x - grip.current.x - left}px`);
      window.style.setProperty("--y", `${y - grip.current.y - top}px`);
    },
    onClick() {
      if (!isDragged.current) onTap();
      isDragged.current = false;
    },
  };
}
