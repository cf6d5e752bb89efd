/*
 * Draws a text in a span with two classes: the shared one and the one named after its color.
 */
import styles from "./TagBadge.module.css";

/**
 * Each name is looked up as a class in the stylesheet, so a new color needs a class there too.
 */
export type TagColor = "red" | "green" | "blue" | "gray" | "purple" | "yellow" | "orange";

interface TagBadgeProps {
  readonly text: string;
  readonly color: TagColor;
}

/** A small coloured word behind a name. */
export function TagBadge({ text, color }: TagBadgeProps) {
  return <span className={`${styles.tag} ${styles[color]}`}>{text}</span>;
}
