import { useEffect } from "react";
import { DownloadedPathLoadAction } from "~/actions/media/file_downloads";
import { whenLanded } from "~/common/thrown_lists";
import { useStoreSelector } from "~/common/useStoreSelector";
import type * as dto from "~/dto";
import { isDriveFolder } from "~/store/drive/drive_node";
import { driveDownloadKey, getDownloadItem } from "~/store/entries/lookup";
import { emit } from "~/store/store";

/** Whether a file of the drive is on this device, saved in this run of the app or an earlier one. */
export function useIsDownloaded(node: dto.DriveNode): boolean {
  const downloadKey = driveDownloadKey(node.driveNodeId);
  const isFile = !isDriveFolder(node);
  useEffect(() => {
    if (!isFile) return;
    let isWanted = true;
    // Each look into the storage takes time from the scrolling.
    void whenLanded().then(() => {
      if (isWanted) emit(new DownloadedPathLoadAction({ downloadKey }));
    });
    return () => {
      isWanted = false;
    };
  }, [isFile, downloadKey]);
  return (
    useStoreSelector(
      (state) => getDownloadItem(state, downloadKey)?.downloadedPath !== undefined,
      [downloadKey],
    ) ?? false
  );
}
