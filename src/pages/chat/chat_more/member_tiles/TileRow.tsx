import type { ReactNode } from "react";
import styles from "./member_tiles.module.css";

interface TileRowProps {
  /** Up to five `MemberTile`s and `TileButton`s. */
  readonly children: ReactNode;
  /** It is the first row of a group of settings. */
  readonly isSetting?: boolean;
}

export const tilesInRow = 5;

export function TileRow({ children, isSetting = false }: TileRowProps) {
  return <div className={isSetting ? styles.settings : styles.row}>{children}</div>;
}
