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
      className={`${styles.icon} ${className}`}
      style={{ width: size, height: size }}
      aria-hidden="true"
      // biome-ignore lint/security/noDangerouslySetInnerHtml: the icons are files of ours
      dangerouslySetInnerHTML={{ __html: icon }}
    />
  );
});
