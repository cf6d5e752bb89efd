import { dayOf, startOfDay } from "~/base/calendar";
import { serverNowMs } from "~/base/clock";
import { translator } from "~/base/text";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { dateRangePick } from "~/widgets/calendar/date_range_pick";

/** In milliseconds. */
export interface TimeRange {
  readonly begin: bigint;
  readonly end: bigint;
  /** Absent for days that were chosen one by one. */
  readonly name?: string;
}

const DAY_MS = 86_400_000;
const t = translator("pages.search_global.widgets.search_menu_time_button");

/** Lets the member say when something was said; `undefined` when they left. */
export async function timeRangeChoose({
  fromMidnight,
}: {
  /** The last week begins with a whole day, and not at this hour. */
  readonly fromMidnight: boolean;
}): Promise<TimeRange | undefined> {
  const now = serverNowMs();
  const last = (days: number, name: string) => ({
    label: name,
    onTap: () => ({
      begin: BigInt(beginOf(now - days * DAY_MS, fromMidnight)),
      end: BigInt(now),
      name,
    }),
  });
  const choice = await showActionSheet<TimeRange | "custom">([
    last(1, t("time.one_day", "最近 1 天")),
    last(7, t("time.one_week", "最近 1 周")),
    last(30, t("time.one_month", "最近 1 月")),
    last(365, t("time.one_year", "最近 1 年")),
    { label: t("time.custom", "自定义范围"), onTap: () => "custom" },
  ]);
  if (choice !== "custom") return choice;
  const days = await dateRangePick();
  if (!days) return undefined;
  return {
    begin: BigInt(startOfDay(days.first).getTime()),
    end: BigInt(startOfDay(days.last, 1).getTime()),
  };
}

function beginOf(moment: number, fromMidnight: boolean): number {
  return fromMidnight ? startOfDay(dayOf(new Date(moment))).getTime() : moment;
}
