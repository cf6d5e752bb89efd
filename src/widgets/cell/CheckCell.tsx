/*
 * Makes a `ListCell` into a choice by putting a check mark in the place of its value. Disabling
 * changes only the class, so `onTap` passes through as it is. The arrow is turned off by hand,
 * since `ListCell` draws one for any row with a tap.
 */
import type { ReactNode } from "react";
import { iconCheck } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import styles from "./CheckCell.module.css";
import { ListCell } from "./ListCell";

interface CheckCellProps {
  readonly title: ReactNode;
  readonly subtitle?: ReactNode;
  readonly checked: boolean;
  /** Looks so; a tap can still say why. */
  readonly disabled?: boolean;
  readonly onTap?: () => void;
}

/** One choice of several. */
export function CheckCell({ checked, disabled, ...cell }: CheckCellProps) {
  const check = <LmIcon icon={iconCheck} size={scaledFontSize(20)} className={styles.check} />;
  return (
    <ListCell
      {...cell}
      value={checked && check}
      showArrow={false}
      className={disabled ? styles.disabled : ""}
    />
  );
}
