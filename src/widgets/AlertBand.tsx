import { iconExclamationCircle } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import styles from "./AlertBand.module.css";

interface AlertBandProps {
  readonly text: string;
  /** Without it the band only informs. */
  readonly onTap?: () => void;
}

/** Tells across the whole width that something is amiss for as long as it shows. */
export function AlertBand({ text, onTap }: AlertBandProps) {
  const content = (
    <>
      <LmIcon icon={iconExclamationCircle} size={20} className={styles.icon} />
      {text}
    </>
  );
  return onTap ? (
    <button type="button" className={styles.band} onClick={onTap}>
      {content}
    </button>
  ) : (
    <output className={styles.band}>{content}</output>
  );
}
