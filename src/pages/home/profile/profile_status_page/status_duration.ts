/*
 * Holds the durations a status card offers, their names, and the reckoning of when each one ends.
 * The list gives the type that statusEndOf accepts, so a duration offered without a length in
 * minutes fails the type check there.
 */
import { serverNowMs } from "~/base/clock";
import { translator } from "~/base/text";
import * as dto from "~/dto";
import type { StatusEnd } from "~/store/me/status";

const t = translator("pages.home.profile.profile_status_page.widgets.status_item");
const { UserStatusDuration: Duration } = dto;

const MINUTE_MS = 60_000;

/**
 * Has no entry for today, whose length depends on the hour; statusEndOf handles it apart.
 */
const minutes = {
  [Duration.DURATION_HALF_HOUR]: 30,
  [Duration.DURATION_ONE_HOUR]: 60,
  [Duration.DURATION_TWO_HOURS]: 120,
  [Duration.DURATION_FOUR_HOURS]: 240,
  [Duration.DURATION_EIGHT_HOURS]: 480,
};

/**
 * The cards show their chips in this order.
 */
export const offeredDurations = [
  Duration.DURATION_HALF_HOUR,
  Duration.DURATION_ONE_HOUR,
  Duration.DURATION_TWO_HOURS,
  Duration.DURATION_FOUR_HOURS,
  Duration.DURATION_EIGHT_HOURS,
  Duration.DURATION_TODAY,
] as const;

export type OfferedDuration = (typeof offeredDurations)[number];

export function durationName(duration: dto.UserStatusDuration): string {
  switch (duration) {
    case Duration.DURATION_HALF_HOUR:
      return t("thirty_minutes", "30 分钟");
    case Duration.DURATION_ONE_HOUR:
      return t("one_hour", "1 小时");
    case Duration.DURATION_TWO_HOURS:
      return t("two_hour", "2 小时");
    case Duration.DURATION_FOUR_HOURS:
      return t("four_hour", "4 小时");
    case Duration.DURATION_EIGHT_HOURS:
      return t("eight_hour", "8 小时");
    case Duration.DURATION_TODAY:
      return t("until_today", "至今晚");
    // Takes every duration not offered as a chip, the custom one among them.
    default:
      return t("custom_minutes", "自定义时间");
  }
}

/** In the time of the server, by which everybody else sees whether it is over. */
export function statusEndOf(duration: OfferedDuration): StatusEnd {
  // Half an hour gives now + 30 * 60,000, or 1,800,000 ms later. Today gives 23:59:59 of the
  // server's present day as the device's time zone has it; setHours returns the milliseconds.
  const now = serverNowMs();
  const endAt =
    duration === Duration.DURATION_TODAY
      ? new Date(now).setHours(23, 59, 59, 0)
      : now + minutes[duration] * MINUTE_MS;
  return { duration, endAt: BigInt(endAt) };
}
