import styles from "./CountBadge.module.css";

interface CountBadgeProps {
  readonly count?: number;
  /** Above it only this number shows, with a plus sign. */
  readonly maxShown?: number;
  readonly muted?: boolean;
  /** Only tells that there is something. */
  readonly dot?: boolean;
}

/** How many are new. The caller decides where it lies, and whether it shows at all. */
export function CountBadge({ count = 0, maxShown = 99, muted, dot }: CountBadgeProps) {
  if (dot) return <span className={styles.dot} />;
  return (
    <span className={muted ? styles.muted : styles.badge}>
      {count > maxShown ? `${maxShown}+` : count}
    </span>
  );
}
