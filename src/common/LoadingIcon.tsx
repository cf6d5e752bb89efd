import { iconLoading } from "./icons";
import { LmIcon } from "./LmIcon";
import styles from "./LoadingIcon.module.css";

/** Turns as long as it shows, in the colour of the text around it. */
export function LoadingIcon({ size }: { size?: number | string }) {
  return <LmIcon icon={iconLoading} size={size} className={styles.loading} />;
}
