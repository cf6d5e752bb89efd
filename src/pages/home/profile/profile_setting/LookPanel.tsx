import type { ReactNode } from "react";
import styles from "./LookPanel.module.css";

interface LookPanelProps {
  /** What the looks below belong to. */
  readonly caption?: string;
  /** One below the other, each with its picture below its name; otherwise two side by side. */
  readonly stacked?: boolean;
  /** `RadioPreviewOption`s. */
  readonly children: ReactNode;
}

/** Looks to choose from. */
export function LookPanel({ caption, stacked = false, children }: LookPanelProps) {
  return (
    <section>
      {caption && <h2 className={styles.caption}>{caption}</h2>}
      <div className={stacked ? styles.stacked : styles.pairs}>{children}</div>
    </section>
  );
}
