import { type IconAction, IconButton } from "~/common/IconButton";
import styles from "./member_tiles.module.css";

/** A place beside members that changes who they are. */
export function TileButton(props: IconAction) {
  return <IconButton {...props} className={styles.button} />;
}
