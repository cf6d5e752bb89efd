import styles from "./LoadingButton.module.css";

interface LoadingButtonProps {
  readonly label: string;
  /** Without it the button sends the form around it. */
  readonly onTap?: () => void;
  /** Turns, and takes no taps. */
  readonly busy?: boolean;
  readonly disabled?: boolean;
}

/** The main action of a page. */
export function LoadingButton({ label, onTap, busy = false, disabled }: LoadingButtonProps) {
  return (
    <button
      type={onTap ? "button" : "submit"}
      className={styles.button}
      disabled={busy || disabled}
      aria-busy={busy}
      onClick={onTap}
    >
      {busy && <span className={styles.ring} />}
      {label}
    </button>
  );
}
