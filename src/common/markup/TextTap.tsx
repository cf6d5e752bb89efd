import type { ReactNode } from "react";
import styles from "./spans.module.css";

interface TextTapProps {
  readonly className: string | undefined;
  /** Without it the words only stand there. */
  readonly onTap?: () => void;
  readonly children: ReactNode;
}

/** Words inside a text that open something. */
export function TextTap({ className, onTap, children }: TextTapProps) {
  if (!onTap) return <span className={className}>{children}</span>;
  return (
    <button type="button" className={`${styles.button} ${className}`} onClick={onTap}>
      {children}
    </button>
  );
}
