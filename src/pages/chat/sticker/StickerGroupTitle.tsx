import { iconEdit } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import styles from "./StickerGroupTitle.module.css";

interface StickerGroupTitleProps {
  readonly title: string;
  readonly onTap: () => void;
}

/** The name of a group in the bar of its page, which a tap changes. */
export function StickerGroupTitle({ title, onTap }: StickerGroupTitleProps) {
  return (
    <h1>
      <button type="button" className={styles.title} onClick={onTap}>
        <span className={styles.name}>{title}</span>
        <LmIcon icon={iconEdit} size={18} className={styles.pencil} />
      </button>
    </h1>
  );
}
