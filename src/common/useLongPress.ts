import {
  type MouseEvent,
  type PointerEvent,
  type TouchEvent,
  useCallback,
  useEffect,
  useRef,
} from "react";
import { whenFingerLeaves } from "./finger_leaves";

/** A point of the window. */
export interface Point {
  readonly x: number;
  readonly y: number;
}

const HOLD_MS = 500;
const SLACK_PX = 10;

/** Handlers for whatever has a menu: a finger held still opens it, and so does a right click. */
export function useLongPress(onLongPress: (point: Point) => unknown) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const start = useRef<Point>({ x: 0, y: 0 });
  const pressed = useRef(false);
  const stop = () => clearTimeout(timer.current);
  useEffect(() => () => clearTimeout(timer.current), []);
  const left = useCallback((event: globalThis.TouchEvent) => {
    clearTimeout(timer.current);
    // Or the browser would make a click of it, on whatever has opened below the finger.
    if (pressed.current) event.preventDefault();
  }, []);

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
    onTouchStart({ nativeEvent }: TouchEvent) {
      whenFingerLeaves(nativeEvent, left, { mayPrevent: true });
    },
    onContextMenu(event: MouseEvent<Element, globalThis.MouseEvent & { pointerType?: string }>) {
      event.preventDefault(); // the browser's own menu
      if (event.nativeEvent.pointerType !== "touch") {
        onLongPress({ x: event.clientX, y: event.clientY });
      }
    },
  };
}
