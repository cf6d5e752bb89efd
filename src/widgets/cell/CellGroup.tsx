import type { ReactNode } from "react";
import styles from "./CellGroup.module.css";

interface CellGroupProps {
  readonly title?: string;
  /** Rows of settings: `ListCell` and its kin. */
  readonly children: ReactNode;
}

/** A band of rows, with its title above. */
export function CellGroup({ title, children }: CellGroupProps) {
  return (
    <section className={styles.group}>
      {title && <h2 className={styles.title}>{title}</h2>}
      <div className={styles.band}>{children}</div>
    </section>
  );
}
