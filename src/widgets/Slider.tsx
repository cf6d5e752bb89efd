import { type CSSProperties, useEffect, useEffectEvent, useRef } from "react";
import styles from "./Slider.module.css";

interface SliderProps {
  readonly label: string;
  readonly value: number;
  readonly max: number;
  readonly step?: number | "any";
  /** For each place under the finger. */
  readonly onDrag: (value: number) => void;
  /** The finger was lifted there. */
  readonly onRelease?: (value: number) => void;
}

/** A value between 0 and `max`, chosen by dragging. */
export function Slider({ label, value, max, step = "any", onDrag, onRelease }: SliderProps) {
  const ref = useRef<HTMLInputElement>(null);
  const release = useEffectEvent(() => onRelease?.(Number(ref.current?.value)));
  useEffect(() => {
    // What React calls "change" is each step of the way.
    const input = ref.current;
    const tell = () => release();
    input?.addEventListener("change", tell);
    return () => input?.removeEventListener("change", tell);
  }, []);
  return (
    <input
      ref={ref}
      type="range"
      className={styles.slider}
      style={{ "--value": value, "--max": max } as CSSProperties}
      aria-label={label}
      max={max}
      step={step}
      value={value}
      onChange={({ target }) => onDrag(Number(target.value))}
    />
  );
}
