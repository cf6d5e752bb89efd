import styles from "./DayCell.module.css";

interface DayCellProps {
  readonly day: number;
  readonly isChosen: boolean;
  /** It lies in a range of days, with others of it before and after. */
  readonly isWithin?: { readonly before: boolean; readonly after: boolean };
  /** Without it there is nothing to choose. */
  readonly onTap?: () => void;
}

/** A day of a `MonthList`. */
export function DayCell({ day, isChosen, isWithin, onTap }: DayCellProps) {
  return (
    <button
      type="button"
      className={styles.day}
      aria-pressed={isChosen}
      data-before={isWithin?.before || undefined}
      data-after={isWithin?.after || undefined}
      disabled={!onTap}
      onClick={onTap}
    >
      <span className={styles.number}>{day % 100}</span>
    </button>
  );
}
