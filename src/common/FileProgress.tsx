import type { CSSProperties } from "react";
import { type ProgressData, progressPercent } from "~/transfer/progress";
import styles from "./FileProgress.module.css";

interface FileProgressProps {
  readonly progress: ProgressData;
  /** A line as wide as its place, or a ring as large as it, in the colour of the text there. */
  readonly shape: "line" | "ring";
}

/** How far a file is on its way. `progressSizes` says it in words. */
export function FileProgress({ progress, shape }: FileProgressProps) {
  const { isFailed, isPause } = progress;
  const percent = progressPercent(progress);
  return (
    <div
      className={styles[shape]}
      data-state={isFailed ? "failed" : isPause ? "paused" : undefined}
      style={{ "--percent": percent } as CSSProperties}
      role="progressbar"
      aria-valuenow={Math.round(percent)}
    />
  );
}
