/*
 * Draws a row that is all button, with its text coloured by tone. The tone is used as the class
 * name, so each needs a class of that name in the styles.
 */
import { TapRow } from "~/widgets/TapRow";
import styles from "./NavCell.module.css";

interface NavCellProps {
  readonly title: string;
  readonly tone?: "plain" | "primary" | "danger";
  readonly onTap: () => void;
}

/** A row that is a button: "退出登录". */
export function NavCell({ title, tone = "plain", onTap }: NavCellProps) {
  return (
    <TapRow kind="setting" onTap={onTap}>
      <span className={styles[tone]}>{title}</span>
    </TapRow>
  );
}
