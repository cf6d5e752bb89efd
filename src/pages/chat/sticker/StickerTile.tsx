import { iconCheck } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { StickerImage } from "./StickerGrid";
import styles from "./StickerTile.module.css";

interface StickerTileProps {
  readonly stickerId: string;
  /** Absent while none can be selected. */
  readonly isSelected?: boolean;
  readonly onTap: () => void;
}

/** A sticker in its group. */
export function StickerTile({ stickerId, isSelected, onTap }: StickerTileProps) {
  const image = <StickerImage stickerId={stickerId} />;
  if (isSelected === undefined) return <div className={styles.tile}>{image}</div>;
  return (
    // biome-ignore lint/a11y/useSemanticElements: it is a picture, and all of it reacts
    <button
      type="button"
      role="checkbox"
      aria-checked={isSelected}
      className={styles.tile}
      onClick={onTap}
    >
      {image}
      <span className={styles.mark}>
        <LmIcon icon={iconCheck} size={16} />
      </span>
    </button>
  );
}
