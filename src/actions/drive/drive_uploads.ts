/** Files of this device on their way into a folder of the drive. */
import { BoundedQueue } from "~/base/bounded_queue";
import type { ChangesOf } from "~/base/record";
import { translator } from "~/base/text";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import * as dto from "~/dto";
import { type DrivePlace, drivePlacesChange } from "~/store/drive/drive_place";
import {
  driveTransferCounts,
  driveUploadAdd,
  driveUploadPatch,
  driveUploadRemove,
} from "~/store/drive/drive_transfers";
import { getDriveUpload } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import { UiDriveFileUpload } from "~/store/records";
import { DriveSpaceType } from "~/store/records/enums";
import { currentState, emit, registerReducer, updateState } from "~/store/store";
import {
  fileUpload,
  imageCompress,
  imageUploadPrepared,
  isImageTooBig,
  ProgressData,
  type UploadOptions,
} from "~/transfer";
import { driveFileCreate } from "./drive_file_create";

export class DriveUploadStartAction extends action<{
  files: readonly File[];
  /** Empty at the top of the member's own space. */
  driveParentNodeId: string;
}>() {}

/** Takes an upload out of the list, and gives it up when it hasn't arrived. */
export class DriveUploadRemoveAction extends action<{ uploadId: string }>() {}

/** Begins a failed upload anew. */
export class DriveUploadRetryAction extends action<{ uploadId: string }>() {}

/** A photo takes 50 MB while it is read. */
const PREPARED_AT_ONCE = 3;
const preparing = new BoundedQueue<File>(PREPARED_AT_ONCE);

/** Goes on counting after a sign-out, so that no late report meets an upload of the next member. */
let lastUploadId = 0;

export function driveUploadsReducersRegister() {
  registerReducer(DriveUploadStartAction, async ({ files, driveParentNodeId }) => {
    await Promise.all(files.map((file) => uploadRun(file, driveParentNodeId)));
  });

  registerReducer(DriveUploadRemoveAction, ({ uploadId }) => {
    const upload = getDriveUpload(currentState(), uploadId);
    updateState((state) => driveUploadRemove(state, uploadId));
    upload?.uploadController?.cancel();
  });

  registerReducer(DriveUploadRetryAction, ({ uploadId }) => {
    const { file, driveParentNodeId = "" } = getDriveUpload(currentState(), uploadId) ?? {};
    updateState((state) => driveUploadRemove(state, uploadId));
    if (file) emit(new DriveUploadStartAction({ files: [file], driveParentNodeId }));
  });
}

/** Its row stands there at once, however long the file has to wait. */
async function uploadRun(file: File, driveParentNodeId: string): Promise<void> {
  const uploadId = String(++lastUploadId);
  const upload = new UiDriveFileUpload({ uploadId, driveParentNodeId, file });
  updateState((state) => driveUploadAdd(state, upload));
  const change = (changes: ChangesOf<UiDriveFileUpload>) =>
    updateState((state) => driveUploadPatch(state, uploadId, changes));
  /** Not once the member has removed it, or has left. */
  const isWanted = () => getDriveUpload(currentState(), uploadId) !== undefined;

  const content = await contentUpload(file, isWanted, {
    road: "drive",
    onInit: (uploadController) => change({ uploadController }),
    // It has arrived once it lies in the folder.
    onProgress: (progress) => change({ progress: progress.with({ isSuccessful: false }) }),
  });
  const place: DrivePlace = {
    spaceType: DriveSpaceType.PERSONAL_SPACE,
    folderId: driveParentNodeId,
  };
  const isSuccessful = content !== undefined && (await driveFileCreate(place, content, isWanted));

  const ended = getDriveUpload(currentState(), uploadId);
  if (!ended) return;
  const { progress = new ProgressData() } = ended;
  // What went up was larger: it was encrypted, and a picture has its copies.
  const total = file.size;
  change({ progress: progress.with({ total, isSuccessful, isFailed: !isSuccessful }) });
  const t = translator("pages.home.drive");
  if (!isSuccessful) {
    showErrorToast(t("file_progress_page.widgets.file_upload_item.upload_failed", "上传失败"));
    return;
  }
  updateState((state) => drivePlacesChange(state, [place]));
  if (driveTransferCounts(currentState()).upload.running > 0) return; // it is said once, for all
  showSuccessToast(t("normal_space_page.upload_successful", "上传成功"));
}

/** Pictures get smaller copies to look at. Nothing when it didn't arrive. */
async function contentUpload(
  chosen: File,
  isWanted: () => boolean,
  options: UploadOptions,
): Promise<dto.DriveFile | undefined> {
  await preparing.put(chosen);
  const mayBePicture = isWanted() && chosen.type.startsWith("image/") && !isImageTooBig(chosen);
  const picture = mayBePicture ? await imageCompress(chosen, { needOrigin: true }) : undefined;
  void preparing.take();
  if (!isWanted()) return undefined;

  const filePreview = await imageUploadPrepared(picture, options);
  const file = picture
    ? filePreview && (picture.origin ? filePreview.imageOrigin : filePreview.image)
    : await fileUpload(chosen, options);
  if (!file) return undefined;
  // The same picture may have gone up before, under another name.
  const named = dto.change(file, { filename: chosen.name });
  return dto.make(dto.DriveFileSchema, { file: named, filePreview });
}
