import { iconCheck } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import styles from "./CheckMark.module.css";

/** Whether one of several is chosen. It belongs into a row that takes the taps. */
export function CheckMark({ checked }: { checked: boolean }) {
  return (
    <span className={styles.mark} data-checked={checked || undefined}>
      {checked && <LmIcon icon={iconCheck} size={14} />}
    </span>
  );
}
