import { IconButton } from "~/common/IconButton";
import { iconPlus } from "~/common/icons";
import { scaledFontSize } from "~/common/scale";
import styles from "./StickerAddButton.module.css";

interface StickerAddButtonProps {
  readonly label: string;
  readonly onTap: () => void;
}

/** Stands in front of the stickers of a group that has room for more. */
export function StickerAddButton({ label, onTap }: StickerAddButtonProps) {
  return (
    <IconButton
      className={styles.add}
      icon={iconPlus}
      size={scaledFontSize(24)}
      label={label}
      onTap={onTap}
    />
  );
}
