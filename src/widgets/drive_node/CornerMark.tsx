import type { ReactNode } from "react";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import styles from "./CornerMark.module.css";

interface CornerMarkProps {
  /** What there is to say about it; nothing when absent. */
  readonly mark?: string;
  /** The icon of a file. */
  readonly children: ReactNode;
}

/** Says something about a file by a small sign at the corner of its icon. */
export function CornerMark({ mark, children }: CornerMarkProps) {
  return (
    <span className={styles.frame}>
      {children}
      {mark && (
        <span className={styles.mark}>
          <LmIcon icon={mark} size={scaledFontSize(12)} />
        </span>
      )}
    </span>
  );
}
