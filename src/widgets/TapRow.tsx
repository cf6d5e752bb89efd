import { type MouseEvent, type ReactNode, useId } from "react";
import type { useLongPress } from "~/common/useLongPress";
import styles from "./TapRow.module.css";

interface TapRowProps {
  readonly children: ReactNode;
  /** The room that it takes: as a row with a picture, or as one of a page of settings. */
  readonly kind?: "picture" | "setting";
  /** Buttons of its own, which keep their taps. They stand at its end, and aren't read out with its name. */
  readonly buttons?: ReactNode;
  /** Without it the row only informs. */
  readonly onTap?: (tap: MouseEvent) => unknown;
  readonly press?: ReturnType<typeof useLongPress>;
  /** It is one of several to choose, chosen or not. */
  readonly checked?: boolean;
  /** It shows and hides what stands below it. */
  readonly isOpen?: boolean;
  /** Only looks so: a tap can still say why. */
  readonly disabled?: boolean;
  /** Ids of what names the row and of what else it tells. Without them all of it is its name. */
  readonly nameId?: string;
  readonly newsId?: string;
  readonly className?: string;
}

/** The frame of every row that one can tap. */
export function TapRow(props: TapRowProps) {
  const { children, buttons, kind = "picture", onTap, press, checked, isOpen, disabled } = props;
  const { nameId, newsId, className = "" } = props;
  const id = useId();
  const role = checked === undefined ? {} : { role: "checkbox", "aria-checked": checked };
  return (
    <div
      className={`${styles[kind]} ${onTap ? styles.tappable : ""} ${className}`}
      data-disabled={disabled || undefined}
      {...press}
    >
      {onTap && (
        <button
          type="button"
          {...role}
          aria-disabled={disabled}
          aria-expanded={isOpen}
          className={styles.tap}
          aria-labelledby={nameId ?? id}
          aria-describedby={newsId}
          onClick={onTap}
        />
      )}
      <div id={id} className={styles.words}>
        {children}
      </div>
      {buttons}
    </div>
  );
}
