/*
 * Asks for a range of days in a dialog and resolves with the answer. Days are numbers such as
 * 20260214 and months such as 202602, so comparing them compares their dates. A tap on a day goes
 * to `choose`; the cells, the text in the bar and the save button all follow from the range it
 * sets. Saving answers with both days, closing with none.
 */
import { useState } from "react";
import { dayOf, monthBefore, monthOf, monthsBack, startOfDay } from "~/base/calendar";
import { serverNowMs } from "~/base/clock";
import { dateText, dateWithoutYearText } from "~/base/time_format";
import { iconClose } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { showAppDialog } from "~/widgets/lm_dialog/app_dialog";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { DayCell } from "./DayCell";
import styles from "./date_range_pick.module.css";
import { MonthList } from "./MonthList";

/** Both days belong to it. */
export interface DayRange {
  readonly first: number;
  readonly last: number;
}

/** Lets the member choose days up to today; `undefined` when they left. */
export function dateRangePick(): Promise<DayRange | undefined> {
  return showAppDialog<DayRange>((close) => <LmDateRangePicker onAnswer={close} />);
}

const EARLIEST = 197001;

function LmDateRangePicker({ onAnswer }: { onAnswer: (range?: DayRange) => void }) {
  const { t } = useTranslation("widgets.lm_date_range_picker");
  // Read once, so the last day stays the same while the dialog is open, even past midnight.
  const [today] = useState(() => dayOf(new Date(serverNowMs())));
  const [monthCount, setMonthCount] = useState(12);
  const [{ first, last }, setRange] = useState<Partial<DayRange>>({});
  // After 20260210, a tap on 20260214 ends the range, while one on 20260205 starts a new range
  // there. The same day twice gives a range of one day, and a tap on a complete range starts anew.
  const choose = (day: number) => {
    const isEnd = first !== undefined && last === undefined && day >= first;
    setRange(isEnd ? { first, last: day } : { first: day });
  };
  const save = () => {
    if (first !== undefined && last !== undefined) onAnswer({ first, last });
  };

  const latest = monthOf(today);
  // The earliest month stops at `EARLIEST`. From then on `months.length` no longer grows, so
  // `onStartNear` sets the same count again and causes no endless redrawing.
  const months = monthsBack(latest, Math.max(EARLIEST, monthBefore(latest, monthCount)));
  return (
    <div className={styles.dialog} role="dialog" aria-modal>
      <PageNavBar
        title={t("title", "选择日期范围")}
        backButton={{ icon: iconClose, label: t("common.close", "关闭"), onTap: () => onAnswer() }}
        actions={[{ label: t("common.save", "保存"), disabled: last === undefined, onTap: save }]}
        bottom={
          <p className={styles.range} data-empty={first === undefined || undefined}>
            {first === undefined ? t("start", "开始日期") : startText(first, last)}
            {" - "}
            {last === undefined ? t("end", "结束日期") : endText(first ?? last, last, today)}
          </p>
        }
      >
        <MonthList
          months={months}
          lastDay={today}
          onStartNear={() => setMonthCount(months.length + 12)}
        >
          {(day) => (
            <DayCell
              day={day}
              isChosen={day === first || day === last}
              isWithin={
                first !== undefined && last !== undefined && day >= first && day <= last
                  ? { before: day > first, after: day < last }
                  : undefined
              }
              onTap={() => choose(day)}
            />
          )}
        </MonthList>
      </PageNavBar>
    </div>
  );
}

const yearOf = (day: number) => Math.floor(day / 10000);

/** The year shows where it isn't plain. */
function startText(first: number, last = first): string {
  // Until there is a last day, the first is compared with itself and shows no year.
  const isOneYear = yearOf(first) === yearOf(last);
  return (isOneYear ? dateWithoutYearText : dateText)(startOfDay(first));
}

/**
 * In 2026, a range within 2025 shows its year only here, at the end; one from 2025 into 2026 shows
 * it on both days.
 */
function endText(first: number, last: number, today: number): string {
  const isThisYear = yearOf(first) === yearOf(last) && yearOf(last) === yearOf(today);
  return (isThisYear ? dateWithoutYearText : dateText)(startOfDay(last));
}
