import type { ChangeEvent, CSSProperties } from "react";
import styles from "./TextInputBox.module.css";

interface TextInputBoxProps {
  /** What a screen reader calls it. The page shows it above. */
  readonly label: string;
  readonly value: string;
  readonly placeholder: string;
  readonly onChanged: (text: string) => void;
  /** It grows with its text between these. Without them it is one line. */
  readonly minLines?: number;
  readonly maxLines?: number;
  readonly maxLength?: number;
}

/** A text to write, as wide as the page. */
export function TextInputBox(props: TextInputBoxProps) {
  const { label, value, placeholder, onChanged, minLines = 1, maxLines = 1, maxLength } = props;
  const input = {
    className: styles.box,
    "aria-label": label,
    value,
    placeholder,
    maxLength,
    onChange: ({ target }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) =>
      onChanged(target.value),
  };
  if (maxLines === 1) return <input {...input} />;
  const lines = { "--min-lines": minLines, "--max-lines": maxLines } as CSSProperties;
  return <textarea {...input} style={lines} />;
}
