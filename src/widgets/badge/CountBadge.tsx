import styles from "./CountBadge.module.css";

interface CountBadgeProps {
  readonly count?: number;
  /** Above it only this number shows, with a plus sign. */
  readonly maxShown?: number;
  readonly muted?: boolean;
  /** Only tells that there is something. */
  readonly dot?: boolean;
  /** Lies over the upper right corner of the picture or icon around it. */
  readonly onCorner?: boolean;
}

/** How many are new. The caller decides whether it shows at all. */
export function CountBadge(props: CountBadgeProps) {
  const { count = 0, maxShown = 99, muted, dot, onCorner } = props;
  const place = onCorner ? styles.corner : "";
  if (dot) return <span className={`${styles.dot} ${place}`} />;
  return (
    <span className={`${muted ? styles.muted : styles.badge} ${place}`}>
      {count > maxShown ? `${maxShown}+` : count}
    </span>
  );
}
