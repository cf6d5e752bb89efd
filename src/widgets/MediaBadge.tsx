import type { ReactNode } from "react";
import styles from "./MediaBadge.module.css";

/** In the corner of a small picture: what kind it is, or how long it runs. */
export function MediaBadge({ children }: { children: ReactNode }) {
  return <span className={styles.badge}>{children}</span>;
}
