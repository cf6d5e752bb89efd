import { useEffect } from "react";
import { RtcRoomFetchAction } from "~/actions/records";
import { useStoreSelector } from "~/common/useStoreSelector";
import * as dto from "~/dto";
import { emit } from "~/store/store";

const REFRESH_MS = 11_000;
/** Whoever refuses a call hears of its end no other way, and it ends right after that. */
const SOON_MS = 1000;

/** Asks how a room goes on for as long as it is open. The server tells only those who are in it. */
export function useRtcRoomWatch(rtcRoomId: string, { rtcRoomStatus }: dto.RtcRoomBase): void {
  const isOpen = rtcRoomStatus === dto.RtcRoomStatus.RTC_ROOM_STATUS_ONLINE;
  const news = useStoreSelector((state) => isOpen && state.rtc.rtcHistoryRefreshId, [isOpen]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: `news` says that something has happened to a call
  useEffect(() => {
    if (!isOpen) return;
    const ask = () => emit(new RtcRoomFetchAction({ rtcRoomIds: [rtcRoomId], force: true }));
    ask();
    const soon = setTimeout(ask, SOON_MS);
    const timer = setInterval(ask, REFRESH_MS);
    return () => {
      clearTimeout(soon);
      clearInterval(timer);
    };
  }, [rtcRoomId, isOpen, news]);
}
