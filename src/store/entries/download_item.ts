/*
 * Merges a report about a download into its entry in the download manager, which is stored under
 * the key of what it belongs to.
 */
import type { ChangesOf } from "~/base/record";
import { UiDownloadItem, type VamuxContext } from "~/store/records";
import { getDownloadItem } from "./lookup";

/** Follows one download, from its first report on. */
export function downloadItemUpdate(
  state: VamuxContext,
  key: string,
  patch: ChangesOf<UiDownloadItem>,
): VamuxContext {
  // An unknown key starts from a blank record.
  const item = (getDownloadItem(state, key) ?? new UiDownloadItem()).with(patch);
  const { downloadManager } = state;
  const itemById = downloadManager.itemById.set(key, item);
  return state.with({ downloadManager: downloadManager.with({ itemById }) });
}
