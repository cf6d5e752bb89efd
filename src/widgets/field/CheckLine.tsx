import type { ComponentProps } from "react";
import styles from "./CheckLine.module.css";

/** A tick, and beside it what it stands for. */
export function CheckLine({ children, ...input }: Omit<ComponentProps<"input">, "type">) {
  return (
    <label className={styles.line}>
      <input {...input} type="checkbox" className={styles.mark} />
      {children}
    </label>
  );
}
