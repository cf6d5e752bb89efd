import { useSyncExternalStore } from "react";
import { formatTimestamp, type TimestampOptions } from "../base/time_format";
import { listenToMinutes } from "./minute_ticker";
import { useLanguageTag } from "./useTranslation";

type LiveTimeTextProps = TimestampOptions & { readonly timestamp: number | bigint };

/** The short text of a moment, which turns from "12:30" into "昨天" by itself. */
export function LiveTimeText({ timestamp, ...options }: LiveTimeTextProps) {
  return useLiveTimestamp(timestamp, options);
}

/** The view is drawn again only when the text is another one. */
export function useLiveTimestamp(timestamp: number | bigint, options: TimestampOptions): string {
  useLanguageTag();
  const listen = options.dateOnly ? listenToNothing : listenToMinutes;
  return useSyncExternalStore(listen, () => formatTimestamp(timestamp, options).short);
}

const listenToNothing = () => () => {};
