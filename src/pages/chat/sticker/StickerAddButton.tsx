import { iconPlus } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import styles from "./StickerAddButton.module.css";

interface StickerAddButtonProps {
  readonly label: string;
  readonly onTap: () => void;
}

/** Stands in front of the stickers of a group that has room for more. */
export function StickerAddButton({ label, onTap }: StickerAddButtonProps) {
  return (
    <button type="button" className={styles.add} aria-label={label} onClick={onTap}>
      <LmIcon icon={iconPlus} size={scaledFontSize(24)} />
    </button>
  );
}
