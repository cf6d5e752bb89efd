import type { ReactNode } from "react";
import { iconEdit, iconImage } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import styles from "./PictureTile.module.css";

interface PictureTileProps {
  /** Says what a tap does. */
  readonly label: string;
  /** As large as the tile. */
  readonly picture: ReactNode;
  /** Absent where the picture can't be another one. */
  readonly onTap?: (tile: HTMLElement) => void;
}

PictureTile.size = 100;

/** The picture that something has, or shall have, on the page where one edits it. */
export function PictureTile({ label, picture, onTap }: PictureTileProps) {
  const tile = (
    <span className={styles.tile}>
      {picture || <LmIcon icon={iconImage} size={PictureTile.size / 2} />}
      {onTap && (
        <span className={styles.badge}>
          <LmIcon icon={iconEdit} size={20} />
        </span>
      )}
    </span>
  );
  if (!onTap) return <span className={styles.place}>{tile}</span>;
  return (
    <button
      type="button"
      className={styles.place}
      aria-label={label}
      onClick={({ currentTarget }) => onTap(currentTarget)}
    >
      {tile}
    </button>
  );
}
