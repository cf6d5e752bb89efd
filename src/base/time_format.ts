/** Times as people read them: short in lists, in full where it matters. */
import { serverNowMs } from "./clock";
import { currentLanguageTag, type LanguageTag, translate } from "./text";

export interface TimestampOptions {
  /** "下午3:30" instead of "15:30". It is the member's choice: `useTwelveHour` tells views. */
  readonly twelveHour: boolean;
  /** The date also for today and yesterday. */
  readonly dateOnly?: boolean;
  /** The time also after a day or date. */
  readonly withTime?: boolean;
}

export interface FormattedTimestamp {
  readonly short: string;
  readonly full: string;
}

/** Days are those of the device's time zone, and which of them is today tells the server's clock. */
export function formatTimestamp(
  timestampMs: number | bigint,
  { twelveHour, dateOnly = false, withTime = false }: TimestampOptions,
): FormattedTimestamp {
  const date = new Date(Number(timestampMs));
  const time = formatDate(
    date,
    twelveHour
      ? translate("common.time_format.time.12h", "ah:mm")
      : translate("common.time_format.time", "HH:mm"),
  );
  const day = dateOnly ? dateText(date) : dayText(date);
  const full = twelveHour
    ? translate("common.time_format.full.12h", "yyyy年M月d日 ah:mm:ss")
    : translate("common.time_format.full", "yyyy年M月d日 HH:mm:ss");
  return {
    short: day === undefined ? time : withTime ? `${day} ${time}` : day,
    full: formatDate(date, full),
  };
}

/** "01:15", or "1:02:03" from an hour on: how long a call, a video or the like takes. */
export function formatCallDuration(seconds: number): string {
  const digits = (value: number) => String(Math.floor(Math.max(0, value))).padStart(2, "0");
  const hours = Math.floor(seconds / 3600);
  const minutesAndSeconds = `${digits((seconds / 60) % 60)}:${digits(seconds % 60)}`;
  return hours > 0 ? `${hours}:${minutesAndSeconds}` : minutesAndSeconds;
}

/** How long it took from one moment to another, to the nearest second. */
export function formatDuration(beginMs: number | bigint, endMs: number | bigint): string {
  return formatCallDuration(Math.round((Number(endMs) - Number(beginMs)) / 1000));
}

/** The day of an earlier time; `undefined` for today and what lies ahead. */
function dayText(date: Date): string | undefined {
  const now = new Date(serverNowMs());
  const isSince = (daysAgo: number) =>
    date >= new Date(now.getFullYear(), now.getMonth(), now.getDate() - daysAgo);

  if (isSince(0)) return undefined;
  if (isSince(1)) return translate("common.yesterday", "昨天");
  if (isSince(4)) return weekdayText(date);
  return date.getFullYear() === now.getFullYear() ? dateWithoutYearText(date) : dateText(date);
}

export function dateWithoutYearText(date: Date): string {
  return formatDate(date, translate("common.time_format.date_without_year", "M月d日"));
}

export function dateText(date: Date): string {
  return formatDate(date, translate("common.time_format.date", "yyyy年M月d日"));
}

/** "2026年3月". */
export function monthText(date: Date): string {
  return monthFormatted(date, longMonths, { year: "numeric", month: "long" });
}

const longMonths = new Map<LanguageTag, Intl.DateTimeFormat>();
const shortMonths = new Map<LanguageTag, Intl.DateTimeFormat>();

/** A format takes longer to make than a whole row, so each language keeps its own in `formats`. */
function monthFormatted(
  date: Date,
  formats: Map<LanguageTag, Intl.DateTimeFormat>,
  options: Intl.DateTimeFormatOptions,
): string {
  const tag = currentLanguageTag();
  // A kept format would also keep the time zone in which it was made.
  const format = formats.get(tag) ?? new Intl.DateTimeFormat(tag, { ...options, timeZone: "UTC" });
  formats.set(tag, format);
  return format.format(Date.UTC(date.getFullYear(), date.getMonth()));
}

function weekdayText(date: Date): string {
  return [
    translate("common.weekday.SUN", "周日"),
    translate("common.weekday.MON", "周一"),
    translate("common.weekday.TUE", "周二"),
    translate("common.weekday.WED", "周三"),
    translate("common.weekday.THU", "周四"),
    translate("common.weekday.FRI", "周五"),
    translate("common.weekday.SAT", "周六"),
  ][date.getDay()] as string;
}

/** Fills the letters of a pattern: y M d H h m s, "MMM" for the month's name, "a" for the half of the day. */
function formatDate(date: Date, pattern: string): string {
  return pattern.replace(/yyyy|MMM|MM?|dd?|HH?|hh?|mm?|ss?|a/g, (letters) => {
    const digits = (value: number) => String(value).padStart(letters.length, "0");
    switch (letters[0]) {
      case "y":
        return digits(date.getFullYear());
      case "M":
        return letters === "MMM"
          ? monthFormatted(date, shortMonths, { month: "short" })
          : digits(date.getMonth() + 1);
      case "d":
        return digits(date.getDate());
      case "H":
        return digits(date.getHours());
      case "h":
        return digits(date.getHours() % 12 || 12);
      case "m":
        return digits(date.getMinutes());
      case "s":
        return digits(date.getSeconds());
      default:
        return date.getHours() < 12
          ? translate("common.time_format.12h.am", "上午")
          : translate("common.time_format.12h.pm", "下午");
    }
  });
}

/** "65:07", for clips and calls. */
export function durationMinSecFormat(seconds: number): string {
  const pad = (count: number) => String(Math.floor(count)).padStart(2, "0");
  return `${pad(seconds / 60)}:${pad(seconds % 60)}`;
}
