/** Files of the drive on their way to this device. */
import { FileDownloadAction } from "~/actions/media/file_downloads";
import type * as dto from "~/dto";
import { driveDownloadRemove, driveDownloadsAdd } from "~/store/drive/drive_transfers";
import { driveDownloadKey, getDownloadItem } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import { currentState, emit, registerReducer, updateState } from "~/store/store";

/** Saves files, and lists them as they come. */
export class DriveDownloadAddAction extends action<{ nodes: readonly dto.DriveNode[] }>() {}

/** Takes a download out of the list, and gives it up when it hasn't arrived. What was saved stays. */
export class DriveDownloadRemoveAction extends action<{ downloadKey: string }>() {}

export function driveDownloadsReducersRegister() {
  registerReducer(DriveDownloadAddAction, ({ nodes }) => {
    const keys = nodes.map(({ driveNodeId }) => driveDownloadKey(driveNodeId));
    updateState((state) => driveDownloadsAdd(state, keys));
    for (const { driveNodeId, driveNodeBase } of nodes) {
      const downloadKey = driveDownloadKey(driveNodeId);
      const { file } = driveNodeBase.file;
      emit(new FileDownloadAction({ downloadKey, file, road: "drive" }));
    }
  });

  registerReducer(DriveDownloadRemoveAction, ({ downloadKey }) => {
    const item = getDownloadItem(currentState(), downloadKey);
    updateState((state) => driveDownloadRemove(state, downloadKey));
    item?.controller?.cancel();
  });
}
