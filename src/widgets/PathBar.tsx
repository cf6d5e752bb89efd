import { Fragment, useEffect, useRef } from "react";
import styles from "./PathBar.module.css";

interface PathBarProps {
  /** From the top down to where one is. */
  readonly steps: readonly string[];
  /** Goes back up to one of them. */
  readonly onTap: (index: number) => void;
  /** Of a long way only the top and the last three steps show. */
  readonly isShort?: boolean;
}

/** The way down to the level in view. */
export function PathBar({ steps, onTap, isShort = false }: PathBarProps) {
  const bar = useRef<HTMLElement>(null);
  // Measuring takes a while, and by then the page has asked for what lies there.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new level has to be in view
  useEffect(() => {
    bar.current?.scrollTo({ left: bar.current.scrollWidth });
  }, [steps.join()]);
  const firstAfterGap = isShort && steps.length > 4 ? steps.length - 3 : 1;
  return (
    <nav ref={bar} className={styles.bar}>
      {steps.map((step, index) => {
        if (index > 0 && index < firstAfterGap) return null;
        if (index === steps.length - 1) {
          return (
            <span key={step} className={styles.step} aria-current="location">
              {step}
            </span>
          );
        }
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: a department may lie in one of the same name
          <Fragment key={index}>
            <button type="button" className={styles.link} onClick={() => onTap(index)}>
              {step}
            </button>
            &gt;
            {index === 0 && firstAfterGap > 1 && <span className={styles.gap}>... &gt;</span>}
          </Fragment>
        );
      })}
    </nav>
  );
}
