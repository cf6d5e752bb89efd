import { useEffect } from "react";
import { RtcRoomFetchAction } from "~/actions/records";
import { useStoreSelector } from "~/common/useStoreSelector";
import type * as dto from "~/dto";
import { isOngoing } from "~/store/calls/room_kind";
import { emit } from "~/store/store";

const REFRESH_MS = 11_000;
/** Whoever refuses a call hears of its end no other way, and it ends right after that. */
const SOON_MS = 1000;

/** Asks how a room goes on for as long as it is open. The server tells only those who are in it. */
export function useRtcRoomWatch(rtcRoomId: string, room: dto.RtcRoomBase): void {
  const isOpen = isOngoing(room);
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
