/*
 * Puts a heading above a TextField and passes all other props through. The input takes its
 * accessible name from the placeholder, not from the caption.
 */
import type { ComponentProps } from "react";
import styles from "./CaptionedField.module.css";
import { TextField } from "./TextField";

interface CaptionedFieldProps extends ComponentProps<typeof TextField> {
  readonly caption: string;
}

/** A field with what it is for above. */
export function CaptionedField({ caption, ...field }: CaptionedFieldProps) {
  return (
    <div className={styles.field}>
      <h2 className={styles.caption}>{caption}</h2>
      <TextField {...field} />
    </div>
  );
}
