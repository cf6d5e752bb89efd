import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import styles from "./Tool.module.css";

interface ToolProps {
  readonly icon: string;
  readonly label: string;
  readonly disabled?: boolean;
  readonly onTap: () => unknown;
}

/** One of the buttons below what is being written. */
export function Tool({ icon, label, disabled, onTap }: ToolProps) {
  return (
    <button
      type="button"
      className={styles.tool}
      aria-label={label}
      disabled={disabled}
      onClick={onTap}
    >
      <LmIcon icon={icon} size={scaledFontSize(24)} />
    </button>
  );
}
