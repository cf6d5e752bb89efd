import { type ReactNode, useId } from "react";
import styles from "./RadioPreviewOption.module.css";

interface RadioPreviewOptionProps {
  readonly label: string;
  /** A picture of how it will look. */
  readonly preview: ReactNode;
  readonly checked: boolean;
  readonly onSelect: () => void;
  /** The picture above its label, for options side by side. */
  readonly vertical?: boolean;
}

/** One of a few looks to choose from. */
export function RadioPreviewOption(props: RadioPreviewOptionProps) {
  const { label, preview, checked, onSelect, vertical = false } = props;
  const id = useId();
  return (
    <label htmlFor={id} className={vertical ? styles.vertical : styles.horizontal}>
      <span className={styles.preview}>{preview}</span>
      <span className={styles.label}>{label}</span>
      <input id={id} type="radio" className={styles.radio} checked={checked} onChange={onSelect} />
    </label>
  );
}
