import { type IconAction, IconButton } from "~/common/IconButton";
import { scaledFontSize } from "~/common/scale";
import styles from "./Tool.module.css";

/** One of the buttons below what is being written. */
export function Tool(props: IconAction) {
  return <IconButton {...props} className={styles.tool} size={scaledFontSize(24)} />;
}
