import { getSettings } from "~/store/me/settings";
import { useStoreSelector } from "./useStoreSelector";

/** Whether the member wants "下午3:30" instead of "15:30". */
export function useTwelveHour(): boolean {
  return useStoreSelector((state) => !getSettings(state).enableTime24hFormat) ?? false;
}
