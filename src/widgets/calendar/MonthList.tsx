import { type CSSProperties, Fragment, type ReactNode, useEffect, useRef } from "react";
import { daysOf, startOfDay } from "~/base/calendar";
import { monthText } from "~/base/time_format";
import { useLanguageTag } from "~/common/useTranslation";
import styles from "./MonthList.module.css";

interface MonthListProps {
  /** The latest first, though it stands at the bottom, where the list begins. */
  readonly months: readonly number[];
  /** Days after it don't show. */
  readonly lastDay: number;
  /** Stands above the earliest month. */
  readonly start?: ReactNode;
  /** The earliest month comes near: others may be added. */
  readonly onStartNear?: () => void;
  /** Draws a day, as a `DayCell`. */
  readonly children: (day: number) => ReactNode;
}

/** A calendar that one scrolls back from today. What is added above moves nothing that shows. */
export function MonthList(props: MonthListProps) {
  const { months, lastDay, start, onStartNear, children } = props;
  const languageTag = useLanguageTag();
  const scroller = useRef<HTMLDivElement>(null);
  const look = () => {
    const { scrollHeight = 0, clientHeight = 0, scrollTop = 0 } = scroller.current ?? {};
    // It counts from the bottom up, below zero.
    if (scrollHeight - clientHeight + scrollTop < clientHeight) onStartNear?.();
  };
  useEffect(look);

  const weekday = new Intl.DateTimeFormat(languageTag, { weekday: "narrow" });
  return (
    <div className={styles.calendar}>
      <div className={styles.weekdays} aria-hidden>
        {firstWeek.map((day) => (
          <span key={day}>{weekday.format(startOfDay(day))}</span>
        ))}
      </div>
      <div ref={scroller} className={styles.months} onScroll={look}>
        {months.map((month) => {
          const first = startOfDay(month * 100 + 1);
          return (
            <section key={month} aria-label={monthText(first)}>
              <h2 className={styles.name}>{monthText(first)}</h2>
              <div
                className={styles.days}
                style={{ "--first": first.getDay() + 1 } as CSSProperties}
              >
                {daysOf(month)
                  .filter((day) => day <= lastDay)
                  .map((day) => (
                    <Fragment key={day}>{children(day)}</Fragment>
                  ))}
              </div>
            </section>
          );
        })}
        {start}
      </div>
    </div>
  );
}

/** February 2026 began with a Sunday, as every week here does. */
const firstWeek = daysOf(202602).slice(0, 7);
