import { type ReactNode, useId } from "react";
import styles from "./DialogFrame.module.css";

interface DialogFrameProps {
  readonly title: string;
  readonly children?: ReactNode;
  readonly buttons: ReactNode;
  /** Questions stand in the middle, forms begin at the start of the line. */
  readonly align?: "center" | "start";
}

/** The box that all dialogs share: a title, what is asked or told, and the buttons below. */
export function DialogFrame({ title, children, buttons, align }: DialogFrameProps) {
  const titleId = useId();
  return (
    <div className={styles.frame} role="dialog" aria-modal aria-labelledby={titleId}>
      <div className={styles.content} style={{ textAlign: align }}>
        <h2 id={titleId} className={styles.title}>
          {title}
        </h2>
        {children && <div className={styles.message}>{children}</div>}
      </div>
      {buttons}
    </div>
  );
}

export interface DialogButton {
  readonly label: string;
  readonly tone: "primary" | "plain" | "quiet";
  readonly onTap: () => void;
}

/** A row of buttons that share the width of the dialog. */
export function DialogButtons({ buttons }: { buttons: readonly DialogButton[] }) {
  return (
    <div className={styles.buttons}>
      {buttons.map(({ label, tone, onTap }) => (
        <button key={label} type="button" className={styles[tone]} onClick={onTap}>
          {label}
        </button>
      ))}
    </div>
  );
}
