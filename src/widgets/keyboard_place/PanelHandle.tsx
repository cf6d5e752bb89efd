import { createContext, type PointerEvent, use, useRef } from "react";
import styles from "./PanelHandle.module.css";

/** How high the panel around a view is, and the way to change that. */
export const PanelHeight = createContext({ height: 0, drag: (_height: number) => {} });

/** Makes the panel that it is part of higher, and low again. */
export function PanelHandle() {
  const { height, drag } = use(PanelHeight);
  const start = useRef({ y: 0, height });
  return (
    <div
      className={styles.handle}
      onPointerDown={({ currentTarget, pointerId, clientY: y }: PointerEvent) => {
        currentTarget.setPointerCapture(pointerId);
        start.current = { y, height };
      }}
      onPointerMove={({ currentTarget, pointerId, clientY }) => {
        if (!currentTarget.hasPointerCapture(pointerId)) return;
        drag(start.current.height + start.current.y - clientY);
      }}
    />
  );
}
