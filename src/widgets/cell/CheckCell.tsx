import type { ReactNode } from "react";
import { iconCheck } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import styles from "./CheckCell.module.css";
import { ListCell } from "./ListCell";

interface CheckCellProps {
  readonly title: string;
  readonly subtitle?: ReactNode;
  readonly checked: boolean;
  /** Stands where the check mark would, while the cell isn't checked. */
  readonly value?: ReactNode;
  /** Looks so; a tap can still say why. */
  readonly disabled?: boolean;
  readonly onTap?: () => void;
}

/** One choice of several. */
export function CheckCell({ checked, disabled, value, ...cell }: CheckCellProps) {
  const check = <LmIcon icon={iconCheck} size={scaledFontSize(20)} className={styles.check} />;
  return (
    <ListCell
      {...cell}
      value={checked ? check : value}
      showArrow={false}
      className={disabled ? styles.disabled : ""}
    />
  );
}
