import type { ReactNode } from "react";
import styles from "./NameLines.module.css";

interface NameLinesProps {
  readonly name: ReactNode;
  /** Follow the name, which gives way to them. */
  readonly badges?: ReactNode;
  /** The line below. */
  readonly detail?: ReactNode;
}

/** The words of a row with a picture: who or what it is, and something about them. */
export function NameLines({ name, badges, detail }: NameLinesProps) {
  return (
    <span className={styles.text}>
      <span className={styles.line}>
        <span className={styles.name}>{name}</span>
        {badges}
      </span>
      {detail && <span className={styles.detail}>{detail}</span>}
    </span>
  );
}
