import { type ReactNode, type ToggleEvent, useId, useRef } from "react";
import { frameRect } from "~/common/frame";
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
    if (newState === "closed" || !anchor.current) return;
    const { left, width, top } = anchor.current.getBoundingClientRect();
    const centred = left + (width - bubble.offsetWidth) / 2;
    const frame = frameRect();
    const rightmost = frame.right - bubble.offsetWidth - MARGIN;
    bubble.style.left = `${Math.max(frame.left + MARGIN, Math.min(centred, rightmost))}px`;
    bubble.style.top = `${top - bubble.offsetHeight - MARGIN}px`;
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
