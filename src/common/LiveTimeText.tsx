import { useSyncExternalStore } from "react";
import { formatTimestamp, type TimestampOptions } from "~/base/time_format";
import { listenToMinutes } from "./minute_ticker";
import { useTwelveHour } from "./useTwelveHour";

interface LiveTimeTextProps extends Omit<TimestampOptions, "twelveHour"> {
  readonly timestamp: number | bigint;
}

/** The short text of a moment, which turns from "12:30" into "昨天" by itself. */
export function LiveTimeText({ timestamp, dateOnly, withTime }: LiveTimeTextProps) {
  const twelveHour = useTwelveHour();
  const listen = dateOnly ? listenToNothing : listenToMinutes;
  // Drawn again only when the text is another one.
  return useSyncExternalStore(
    listen,
    () => formatTimestamp(timestamp, { dateOnly, withTime, twelveHour }).short,
  );
}

const listenToNothing = () => () => {};
