/*
 * Makes its children a button that opens a bubble with the hint. The browser opens and closes the
 * bubble through the id they share; `place` only positions it, after the toggle event has told
 * that it is open.
 */
import { type ReactNode, type ToggleEvent, useId, useRef } from "react";
import { frameRect } from "~/common/frame";
import { placeBeside } from "~/common/place_beside";
import styles from "./TapHint.module.css";

interface TapHintProps {
  readonly hint: string;
  readonly children: ReactNode;
}

const MARGIN = 8;

/** Something small that explains itself when it is tapped. */
export function TapHint({ hint, children }: TapHintProps) {
  const id = useId();
  const anchor = useRef<HTMLButtonElement>(null);

  const place = ({ currentTarget: bubble, newState }: ToggleEvent<HTMLSpanElement>) => {
    // By default a closed popover isn't displayed and would measure 0 by 0, so only an open one is
    // placed.
    if (newState === "closed" || !anchor.current) return;
    const { left, top, width, height } = frameRect();
    // Only the sides get a margin: a frame from 0 to 400 leaves 8 to 392.
    const room = { left: left + MARGIN, top, width: width - 2 * MARGIN, height };
    const beside = placeBeside(
      anchor.current.getBoundingClientRect(),
      bubble.getBoundingClientRect(),
      room,
    );
    bubble.style.left = `${beside.left}px`;
    bubble.style.top = `${beside.top}px`;
  };
  return (
    <>
      <button
        ref={anchor}
        type="button"
        className={styles.anchor}
        popoverTarget={id}
        aria-label={hint}
        onClick={(event) => event.stopPropagation()} // what lies below has taps of its own
      >
        {children}
      </button>
      <span id={id} popover="auto" className={styles.bubble} onToggle={place}>
        {hint}
      </span>
    </>
  );
}
