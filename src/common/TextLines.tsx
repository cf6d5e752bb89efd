import type { ReactNode } from "react";
import styles from "./TextLines.module.css";

interface TextLinesProps {
  /** What is longer ends in an ellipsis. */
  readonly maxLines?: number;
  readonly className?: string;
  readonly children: ReactNode;
}

/** As many lines as there may be. */
export function TextLines({ maxLines, className = "", children }: TextLinesProps) {
  const limit = maxLines === undefined ? "" : maxLines === 1 ? styles.line : styles.clamped;
  return (
    <span className={`${limit} ${className}`} style={{ WebkitLineClamp: maxLines }}>
      {children}
    </span>
  );
}
