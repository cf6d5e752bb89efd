/** Files on their way into the drive and out of it. What is known of a download stands in its item. */
import type { ChangesOf } from "~/base/record";
import { downloadItemUpdate } from "~/store/entries/download_item";
import { getDownloadItem, getDriveUpload } from "~/store/entries/lookup";
import type { UiDriveFileUpload, VamuxContext, VamuxContextDrive } from "~/store/records";
import type { ProgressData } from "~/transfer/progress";

const driveChange = (state: VamuxContext, changes: ChangesOf<VamuxContextDrive>) =>
  state.with({ drive: state.drive.with(changes) });

/** The last one stands at the top. */
export function driveUploadAdd(state: VamuxContext, upload: UiDriveFileUpload): VamuxContext {
  const { uploadById, uploadIdList } = state.drive;
  return driveChange(state, {
    uploadById: uploadById.set(upload.uploadId, upload),
    uploadIdList: [upload.uploadId, ...uploadIdList],
  });
}

/** A report that comes after the member has removed the upload changes nothing. */
export function driveUploadPatch(
  state: VamuxContext,
  uploadId: string,
  changes: ChangesOf<UiDriveFileUpload>,
): VamuxContext {
  const upload = getDriveUpload(state, uploadId)?.with(changes);
  if (!upload) return state;
  return driveChange(state, { uploadById: state.drive.uploadById.set(uploadId, upload) });
}

export function driveUploadRemove(state: VamuxContext, uploadId: string): VamuxContext {
  const { uploadById, uploadIdList } = state.drive;
  return driveChange(state, {
    uploadById: uploadById.delete(uploadId),
    uploadIdList: uploadIdList.filter((id) => id !== uploadId),
  });
}

/** The last one stands at the top. One that is there already moves there. */
export function driveDownloadsAdd(state: VamuxContext, keys: readonly string[]): VamuxContext {
  const added = new Set(keys);
  const others = state.drive.downloadIdList.filter((key) => !added.has(key));
  return driveChange(state, { downloadIdList: [...[...added].reverse(), ...others] });
}

/** A file that was saved stays where it is. */
export function driveDownloadRemove(state: VamuxContext, downloadKey: string): VamuxContext {
  const { downloadIdList } = state.drive;
  const next = driveChange(state, {
    downloadIdList: downloadIdList.filter((key) => key !== downloadKey),
  });
  return downloadItemUpdate(next, downloadKey, { controller: undefined, progress: undefined });
}

/** What shows in the list: one that was cancelled, or whose file has gone, tells of nothing any more. */
export const driveDownloadKeys = (state: VamuxContext) =>
  state.drive.downloadIdList.filter((key) => getDownloadItem(state, key)?.progress);

export function driveTransferCounts(state: VamuxContext) {
  const { uploadIdList } = state.drive;
  return {
    upload: counted(uploadIdList.map((id) => getDriveUpload(state, id)?.progress)),
    download: counted(driveDownloadKeys(state).map((key) => getDownloadItem(state, key)?.progress)),
  };
}

function counted(transfers: readonly (ProgressData | undefined)[]) {
  return {
    total: transfers.length,
    successful: transfers.filter((progress) => progress?.isSuccessful).length,
    running: transfers.filter(isRunning).length,
  };
}

/** Also while it is made ready, or while the folder takes it in. */
function isRunning(progress: ProgressData | undefined): boolean {
  const { isSuccessful, isFailed, isCancel, isPause } = progress ?? {};
  return !(isSuccessful || isFailed || isCancel || isPause);
}
