import { Fragment, useLayoutEffect, useRef } from "react";
import styles from "./PathBar.module.css";

interface PathBarProps {
  /** From the top down to where one is. */
  readonly steps: readonly string[];
  /** Goes back up to one of them. */
  readonly onTap: (index: number) => void;
}

/** The way down to the level in view. */
export function PathBar({ steps, onTap }: PathBarProps) {
  const bar = useRef<HTMLElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new level has to be in view
  useLayoutEffect(() => {
    bar.current?.scrollTo({ left: bar.current.scrollWidth });
  }, [steps.join()]);
  return (
    <nav ref={bar} className={styles.bar}>
      {steps.map((step, index) =>
        index === steps.length - 1 ? (
          <span key={step} className={styles.step} aria-current="location">
            {step}
          </span>
        ) : (
          // biome-ignore lint/suspicious/noArrayIndexKey: a department may lie in one of the same name
          <Fragment key={index}>
            <button type="button" className={styles.link} onClick={() => onTap(index)}>
              {step}
            </button>
            &gt;
          </Fragment>
        ),
      )}
    </nav>
  );
}
