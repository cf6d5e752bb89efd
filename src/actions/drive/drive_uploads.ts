/** Files of this device on their way into a folder of the drive. */
import { BoundedQueue } from "~/base/bounded_queue";
import type { ChangesOf } from "~/base/record";
import { Refusal, refusalOf } from "~/base/refusal";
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
import { currentState, registerReducer, updateState } from "~/store/store";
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

/** All that have begun since none was running. The last one speaks for them. */
const together = new Set<string>();

export function driveUploadsReducersRegister() {
  registerReducer(DriveUploadStartAction, async ({ files, driveParentNodeId }) => {
    await Promise.all(files.map((file) => uploadRun(file, driveParentNodeId)));
  });

  registerReducer(DriveUploadRemoveAction, ({ uploadId }) => {
    const upload = getDriveUpload(currentState(), uploadId);
    updateState((state) => driveUploadRemove(state, uploadId));
    upload?.uploadController?.cancel();
  });

  registerReducer(DriveUploadRetryAction, async ({ uploadId }) => {
    const { file, driveParentNodeId = "" } = getDriveUpload(currentState(), uploadId) ?? {};
    updateState((state) => driveUploadRemove(state, uploadId));
    if (file) await uploadRun(file, driveParentNodeId, uploadId);
  });
}

/** Its row stands there at once, however long the file has to wait. */
async function uploadRun(
  file: File,
  driveParentNodeId: string,
  uploadId = String(++lastUploadId),
): Promise<void> {
  if (driveTransferCounts(currentState()).upload.running === 0) together.clear();
  together.add(uploadId);
  const upload = new UiDriveFileUpload({ uploadId, driveParentNodeId, file });
  updateState((state) => driveUploadAdd(state, upload));
  const change = (changes: ChangesOf<UiDriveFileUpload>) =>
    updateState((state) => driveUploadPatch(state, uploadId, changes));
  /** Not once the member has removed it, or has left. */
  const isWanted = () => getDriveUpload(currentState(), uploadId) !== undefined;

  const place: DrivePlace = {
    spaceType: DriveSpaceType.PERSONAL_SPACE,
    folderId: driveParentNodeId,
  };
  /** What went up was larger: it was encrypted, and a picture has its copies. */
  const end = (how: "isSuccessful" | "isFailed") => {
    const { progress = new ProgressData() } = getDriveUpload(currentState(), uploadId) ?? {};
    change({ progress: progress.with({ total: file.size, [how]: true }) });
  };
  const t = translator("pages.home.drive");
  try {
    const content = await contentUpload(file, isWanted, {
      road: "drive",
      onInit: (uploadController) => change({ uploadController }),
      // It has arrived once it lies in the folder.
      onProgress: (progress) => change({ progress: progress.with({ isSuccessful: false }) }),
    });
    await driveFileCreate(place, content, { wish: `drive upload ${uploadId}`, isWanted });
  } catch (error) {
    if (!isWanted()) return;
    end("isFailed");
    const failed = t("file_progress_page.widgets.file_upload_item.upload_failed", "上传失败");
    showErrorToast(refusalOf(error) ?? failed);
    if (!(error instanceof Refusal)) throw error;
    return;
  }
  end("isSuccessful");
  updateState((state) => drivePlacesChange(state, [place]));
  const isLast = driveTransferCounts(currentState()).upload.running === 0;
  const hasFailed = (id: string) => getDriveUpload(currentState(), id)?.progress?.isFailed;
  if (!isWanted() || !isLast || [...together].some(hasFailed)) return;
  showSuccessToast(t("normal_space_page.upload_successful", "上传成功"));
}

/** Pictures get smaller copies to look at. It fails with a `Refusal`, also when nobody wants it any more. */
async function contentUpload(
  chosen: File,
  isWanted: () => boolean,
  given: UploadOptions,
): Promise<dto.DriveFile> {
  await preparing.put(chosen);
  const mayBePicture = isWanted() && chosen.type.startsWith("image/") && !isImageTooBig(chosen);
  const picture = mayBePicture ? await imageCompress(chosen, { needOrigin: true }) : undefined;
  void preparing.take();
  if (!isWanted()) throw new Refusal();

  let reason: string | undefined;
  const onFailure = (error: unknown) => {
    reason = refusalOf(error);
  };
  const options = { ...given, onFailure };
  const filePreview = await imageUploadPrepared(picture, options);
  const file = picture
    ? filePreview && (picture.origin ? filePreview.imageOrigin : filePreview.image)
    : await fileUpload(chosen, options);
  if (!file) throw new Refusal(reason);
  // The same picture may have gone up before, under another name.
  const named = dto.change(file, { filename: chosen.name });
  return dto.make(dto.DriveFileSchema, { file: named, filePreview });
}
