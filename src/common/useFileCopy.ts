import { useSyncExternalStore } from "react";
import { listenToTempDownloads, localFileGet, tempDownloadGet } from "~/transfer";

/** Whether a file of the server is on this device, and how far it is if someone fetches it. */
export function useFileCopy(uri: string) {
  const progress = useSyncExternalStore(
    listenToTempDownloads,
    () => tempDownloadGet(uri)?.progress,
  );
  return { isHere: localFileGet(uri) !== undefined, progress, task: tempDownloadGet(uri)?.task };
}
