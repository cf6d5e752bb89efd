import { LmIcon } from "~/common/LmIcon";
import styles from "./member_tiles.module.css";

interface TileButtonProps {
  readonly icon: string;
  readonly label: string;
  readonly onTap: () => void;
}

/** A place beside members that changes who they are. */
export function TileButton({ icon, label, onTap }: TileButtonProps) {
  return (
    <button type="button" className={styles.button} aria-label={label} onClick={onTap}>
      <LmIcon icon={icon} />
    </button>
  );
}
