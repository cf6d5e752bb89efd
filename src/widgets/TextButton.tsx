import styles from "./TextButton.module.css";

interface TextButtonProps {
  readonly label: string;
  readonly disabled?: boolean;
  readonly onTap: () => unknown;
}

/** A button that is nothing but its words, beside or above what it changes. */
export function TextButton({ label, disabled, onTap }: TextButtonProps) {
  return (
    <button type="button" className={styles.button} disabled={disabled} onClick={onTap}>
      {label}
    </button>
  );
}
