import { LoadingIcon } from "~/common/LoadingIcon";
import styles from "./WaitingMark.module.css";

/** Covers what has been confirmed, once that takes longer than a moment. */
export function WaitingMark() {
  return (
    <span className={styles.mark}>
      <LoadingIcon size={18} />
    </span>
  );
}
