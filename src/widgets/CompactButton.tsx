/*
 * Draws a small button whose label carries a waiting mark while its action goes on.
 */
import styles from "./CompactButton.module.css";
import { WaitingMark } from "./WaitingMark";

interface CompactButtonProps {
  readonly label: string;
  readonly disabled?: boolean;
  /** What it has begun is still going on. */
  readonly isWaiting?: boolean;
  readonly className?: string;
  readonly onTap: () => unknown;
}

/** The main action of a bar. */
export function CompactButton(props: CompactButtonProps) {
  // Waiting alone doesn't block taps: a caller that must not start twice has to set `disabled`
  // too. The empty default keeps the word "undefined" out of the class.
  const { label, disabled, isWaiting, className = "", onTap } = props;
  return (
    <button
      type="button"
      className={`${styles.button} ${className}`}
      disabled={disabled}
      aria-busy={isWaiting}
      onClick={onTap}
    >
      <span className={styles.label}>
        {label}
        {isWaiting && <WaitingMark />}
      </span>
    </button>
  );
}
