import { type MouseEvent, type PointerEvent, useRef } from "react";

/** A point of the window. */
interface Point {
  readonly x: number;
  readonly y: number;
}

const HOLD_MS = 500;
const SLACK_PX = 10;

/**
 * Handlers for whatever has a menu of its own: a finger held still opens it, and so does a right click.
 * The tap that would follow is swallowed.
 */
export function useLongPress(onLongPress: (point: Point) => unknown) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const start = useRef<Point>({ x: 0, y: 0 });
  const pressed = useRef(false);
  const stop = () => clearTimeout(timer.current);

  return {
    onPointerDown({ pointerType, clientX: x, clientY: y }: PointerEvent) {
      stop();
      pressed.current = false;
      if (pointerType === "mouse") return;
      start.current = { x, y };
      timer.current = setTimeout(() => {
        pressed.current = true;
        onLongPress({ x, y });
      }, HOLD_MS);
    },
    onPointerMove({ clientX, clientY }: PointerEvent) {
      const { x, y } = start.current;
      if (Math.hypot(clientX - x, clientY - y) > SLACK_PX) stop();
    },
    onPointerUp: stop,
    onPointerCancel: stop,
    onPointerLeave: stop,
    onClickCapture(event: MouseEvent) {
      if (pressed.current) event.stopPropagation();
      pressed.current = false;
    },
    onContextMenu(event: MouseEvent<Element, globalThis.MouseEvent & { pointerType?: string }>) {
      event.preventDefault(); // the browser's own menu
      if (event.nativeEvent.pointerType !== "touch") {
        onLongPress({ x: event.clientX, y: event.clientY });
      }
    },
  };
}
