import styles from "./Switch.module.css";

interface SwitchProps {
  readonly label: string;
  readonly isOn: boolean;
  readonly disabled?: boolean;
  /** Called with what the user wants; the switch itself stays until `isOn` follows. */
  readonly onChanged: (isOn: boolean) => void;
}

export function Switch({ label, isOn, disabled = false, onChanged }: SwitchProps) {
  return (
    <button
      type="button"
      role="switch"
      aria-label={label}
      aria-checked={isOn}
      aria-disabled={disabled}
      className={styles.switch}
      onClick={() => onChanged(!isOn)}
    />
  );
}
