import { useEffect, useMemo, useRef, useState } from "react";
import { RtcHistoryLoadAction } from "~/actions/calls/rtc_history";
import { serverNowMs, whenPassed } from "~/base/clock";
import type { PagedLoader } from "~/common/paged_loading";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useStoreSelector } from "~/common/useStoreSelector";
import { type RtcHistoryItem, rtcHistoryItemsBuild } from "~/store/calls/rtc_history";
import { UiCurrentTab } from "~/store/records/tabs";

const keyOf = ({ msgId }: { msgId: string }) => msgId;

/** My past calls and meetings. They load again with each that begins or ends, as long as they are in view. */
export function useRtcHistory(): PagedLoader<RtcHistoryItem> {
  const list = usePagedLoader(
    { load: (userSeqIdBegin) => new RtcHistoryLoadAction({ userSeqIdBegin }), keyOf },
    [],
  );
  const { items: msgs, reload } = list;

  const isInView = useStoreSelector(({ uiGlobal }) => uiGlobal.currentTab === UiCurrentTab.RTC);
  const refreshId = useStoreSelector((state) => state.rtc.rtcHistoryRefreshId);
  const hasBegun = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the id only says that something is new
  useEffect(() => {
    if (isInView && hasBegun.current) reload();
    hasBegun.current = true;
  }, [isInView, refreshId, reload]);

  const [now, setNow] = useState(serverNowMs);
  const { items, ringsUntil } = useMemo(() => rtcHistoryItemsBuild(msgs ?? [], now), [msgs, now]);
  useEffect(() => {
    if (ringsUntil) return whenPassed(ringsUntil, () => setNow(serverNowMs()));
  }, [ringsUntil]);
  return { ...list, items: msgs && items, keyOf };
}
