/*
 * Follows the pointers that are down and multiplies up the change in their distance. The factor
 * lives on between pinches, so a second one goes on from where the first ended.
 */
import { type PointerEvent, useRef } from "react";

/** Handlers for whatever two fingers make larger. Tells by how much, from 1 on. */
export function usePinch(onPinch: (factor: number) => void) {
  const fingers = useRef(new Map<number, { x: number; y: number }>());
  const factor = useRef(1);
  const distance = () => {
    // The first two fingers down count; with fewer there is no distance.
    const [a, b] = [...fingers.current.values()];
    return a && b && Math.hypot(a.x - b.x, a.y - b.y);
  };
  const forget = ({ pointerId }: PointerEvent) => fingers.current.delete(pointerId);
  return {
    onPointerDown: ({ pointerId, clientX: x, clientY: y }: PointerEvent) =>
      fingers.current.set(pointerId, { x, y }),
    onPointerMove({ pointerId, clientX: x, clientY: y }: PointerEvent) {
      if (!fingers.current.has(pointerId)) return;
      const before = distance();
      fingers.current.set(pointerId, { x, y });
      const now = distance();
      if (!before || !now) return;
      // From 100 to 150 apart gives 1.5; back to 50 would give 0.5 and stays at 1.
      factor.current = Math.max(1, factor.current * (now / before));
      onPinch(factor.current);
    },
    onPointerUp: forget,
    onPointerCancel: forget,
  };
}
