import { memo } from "react";
import styles from "./LmIcon.module.css";

interface LmIconProps {
  /** One of `icons`. */
  readonly icon: string;
  /** Pixels, or a length that grows with the texts: `scaledFontSize(24)`. */
  readonly size?: number | string;
  readonly className?: string;
}

/** An icon in the colour of the text around it. It says nothing to screen readers: label the button. */
export const LmIcon = memo(function LmIcon({ icon, size = 24, className = "" }: LmIconProps) {
  return (
    <span
      ref={(place) => place?.replaceChildren(copyOf(icon))}
      className={`${styles.icon} ${className}`}
      style={{ width: size, height: size }}
      aria-hidden="true"
    />
  );
});

const parsed = new Map<string, DocumentFragment>();

/** Each icon is parsed once: that takes long, and a row of a list has several. */
function copyOf(icon: string): Node {
  const content = parsed.get(icon) ?? document.createRange().createContextualFragment(icon);
  parsed.set(icon, content);
  return content.cloneNode(true);
}
