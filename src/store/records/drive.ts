import { Map as ImmutableMap } from "immutable";
import { optional, record } from "~/base/record";
import type * as dto from "~/dto";
import type { PreparedAudio, PreparedImage, PreparedVideo } from "~/transfer/prepared";
import type { ProgressData } from "~/transfer/progress";
import type { TransferTask } from "~/transfer/task";
import { UiDriveFileUploadType } from "./enums";

const chosenFile = {
  file: optional<File>(),
  compressionImage: optional<PreparedImage>(),
  compressionAudio: optional<PreparedAudio>(),
  compressionVideo: optional<PreparedVideo>(),
};

/** A file chosen for a drive folder, before its upload starts. */
export class UiDriveFileUploadItem extends record("UiDriveFileUploadItem", {
  driveParentNodeId: "",
  fileType: UiDriveFileUploadType.FILE,
  ...chosenFile,
}) {}

export class UiDriveFileUpload extends record("UiDriveFileUpload", {
  driveParentNodeId: "",
  uploadId: "",
  uploadType: UiDriveFileUploadType.FILE,
  progress: optional<ProgressData>(),
  uploadController: optional<TransferTask>(),
  uri: optional<string>(),
  ...chosenFile,
}) {}

/** What the member does with the cloud drive. What lies in it belongs to the pages that show it. */
export class VamuxContextDrive extends record("VamuxContextDrive", {
  uploadById: ImmutableMap<string, UiDriveFileUpload>(),
  /** Newest first. */
  uploadIdList: [] as readonly string[],
  /** Keys of downloads, newest first. */
  downloadIdList: [] as readonly string[],
  /** Absent until it has been loaded. */
  quickAccess: optional<dto.DriveNodeQuickAccess>(),
  /** The folders of quick access, in its order. */
  quickAccessNodes: [] as readonly dto.DriveNode[],
  /** How often each place has changed by what was done here; by `drivePlaceKey`. */
  changesByPlace: ImmutableMap<string, number>(),
}) {}

export class UiDownloadItem extends record("UiDownloadItem", {
  progress: optional<ProgressData>(),
  controller: optional<TransferTask>(),
  file: optional<dto.File>(),
  /** Where the finished file is. */
  downloadedPath: optional<string>(),
}) {}

/** All downloads, by their key. */
export class VamuxContextDownloadManager extends record("VamuxContextDownloadManager", {
  itemById: ImmutableMap<string, UiDownloadItem>(),
}) {}
