import { type PointerEvent, useRef } from "react";
import { frameRect } from "~/common/frame";

/** More than a tap moves. */
const SLACK_PX = 10;

/**
 * Handlers for what lies in a small window: a tap runs `onTap`, and a finger that moves takes the window along.
 * Where that lies is known only to its style, which also keeps it inside of what it lies on. One that `snaps`
 * goes to the nearer side when the finger leaves it.
 */
export function useWindowDrag(onTap: () => void, { snaps = false } = {}) {
  const grip = useRef({ x: 0, y: 0 });
  const start = useRef({ x: 0, y: 0 });
  const isDragged = useRef(false);
  return {
    onPointerDown({ currentTarget, pointerId, clientX: x, clientY: y }: PointerEvent) {
      currentTarget.setPointerCapture(pointerId);
      const { left, top } = (currentTarget.parentElement ?? currentTarget).getBoundingClientRect();
      grip.current = { x: x - left, y: y - top };
      start.current = { x, y };
      isDragged.current = false;
    },
    onPointerMove({ currentTarget, pointerId, clientX: x, clientY: y }: PointerEvent) {
      if (!currentTarget.hasPointerCapture(pointerId)) return;
      isDragged.current ||= Math.hypot(x - start.current.x, y - start.current.y) > SLACK_PX;
      const { parentElement: window } = currentTarget;
      if (!isDragged.current || !window) return;
      const { left, top } = groundOf(window);
      window.style.setProperty("--x", `${x - grip.current.x - left}px`);
      window.style.setProperty("--y", `${y - grip.current.y - top}px`);
    },
    onPointerUp({ currentTarget, clientX: x }: PointerEvent) {
      const { parentElement: window } = currentTarget;
      if (!snaps || !isDragged.current || !window) return;
      const { left, width } = groundOf(window);
      const center = x - grip.current.x + window.offsetWidth / 2 - left;
      window.style.setProperty("--x", center < width / 2 ? "0px" : "100cqw");
    },
    onClick() {
      if (!isDragged.current) onTap();
      isDragged.current = false;
    },
  };
}

function groundOf(window: HTMLElement): DOMRect {
  return window.offsetParent?.getBoundingClientRect() ?? frameRect();
}
