import { iconEmpty } from "../common/icons";
import { LmIcon } from "../common/LmIcon";
import styles from "./EmptyHint.module.css";

/** Stands in the middle of a list or page in which there is nothing. */
export function EmptyHint({ text }: { text: string }) {
  return (
    <div className={styles.hint}>
      <LmIcon icon={iconEmpty} size={60} className={styles.picture} />
      <p>{text}</p>
    </div>
  );
}
