import type { ComponentProps, ReactNode } from "react";
import { keyboardKeep } from "~/common/keyboard";
import styles from "./TextField.module.css";

interface TextFieldProps extends Omit<ComponentProps<"input">, "value" | "onChange" | "className"> {
  readonly value: string;
  /** Stands in the empty field, and is its name for screen readers. */
  readonly placeholder: string;
  /** Absent for one that only shows its text. */
  readonly onChanged?: (text: string) => void;
  /** A button at the end of the field. */
  readonly end?: ReactNode;
}

/** One line of text in a frame of its own, as forms have it. */
export function TextField({ placeholder, onChanged, end, ...input }: TextFieldProps) {
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps a tap from having an effect
    <div className={styles.field} onMouseDown={keyboardKeep}>
      <input
        {...input}
        className={styles.input}
        aria-label={placeholder}
        placeholder={placeholder}
        readOnly={!onChanged}
        onChange={(event) => onChanged?.(event.target.value)}
      />
      {end}
    </div>
  );
}
