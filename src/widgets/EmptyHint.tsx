import { iconEmpty } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import styles from "./EmptyHint.module.css";

interface EmptyHintProps {
  readonly text: string;
  /** What would be here. */
  readonly detail?: string;
  /** What can be done about it. */
  readonly button?: { readonly label: string; readonly onTap: () => void };
}

/** Stands in the middle of a list or page in which there is nothing. */
export function EmptyHint({ text, detail, button }: EmptyHintProps) {
  return (
    <div className={styles.hint}>
      <LmIcon icon={iconEmpty} size={60} className={styles.picture} />
      <p>{text}</p>
      {detail && <p className={styles.detail}>{detail}</p>}
      {button && (
        <button type="button" className={styles.button} onClick={button.onTap}>
          {button.label}
        </button>
      )}
    </div>
  );
}
