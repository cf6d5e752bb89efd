import type { ReactNode } from "react";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import styles from "./IconTextButton.module.css";
import { WaitingMark } from "./WaitingMark";

interface IconTextButtonProps {
  readonly icon: string;
  readonly label: string;
  /** Otherwise only screen readers say it. */
  readonly showLabel?: boolean;
  /** Only looks so: a tap can still say why. */
  readonly disabled?: boolean;
  /** What it has begun is still going on. */
  readonly isWaiting?: boolean;
  /** Lies over the button's corner. */
  readonly badge?: ReactNode;
  readonly onTap: () => void;
  /** For colours, padding and corners. */
  readonly className?: string;
}

/** An icon above its label, as the toolbars of calls have them. */
export function IconTextButton(props: IconTextButtonProps) {
  const { icon, label, showLabel = true, disabled = false, isWaiting, badge, onTap } = props;
  return (
    <button
      type="button"
      className={`${styles.button} ${props.className ?? ""}`}
      aria-label={showLabel ? undefined : label}
      aria-disabled={disabled}
      aria-busy={isWaiting}
      onClick={onTap}
    >
      <LmIcon icon={icon} size={scaledFontSize(24)} />
      {showLabel && <span className={styles.label}>{label}</span>}
      {isWaiting && <WaitingMark />}
      {badge && <span className={styles.badge}>{badge}</span>}
    </button>
  );
}
