import { Map as ImmutableMap } from "immutable";
import { optional, record } from "~/base/record";
import type * as dto from "~/dto";
import type { PreparedAudio, PreparedImage, PreparedVideo } from "~/transfer/prepared";
import type { ProgressData } from "~/transfer/progress";
import type { TransferTask } from "~/transfer/task";
import { UiDriveFileUploadType, UiDriveSidebarContent, UiDriveUploadListTab } from "./enums";

export class UiDriveUploadInfo extends record("UiDriveUploadInfo", {
  uploadSuccessCount: 0,
  uploadingCount: 0,
  uploadTotalCount: 0,
  uploadTotalSize: 0,
  uploadFailedCount: 0,
}) {}

export class UiDriveDownloadInfo extends record("UiDriveDownloadInfo", {
  downloadSuccessCount: 0,
  downloadingCount: 0,
  downloadTotalCount: 0,
  downloadTotalSize: 0,
}) {}

export class UiDriveSearch extends record("UiDriveSearch", {
  content: "",
  currentNodeOnly: false,
}) {}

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

/** Transfers started from the cloud drive. */
export class VamuxContextDrive extends record("VamuxContextDrive", {
  uploadById: ImmutableMap<string, UiDriveFileUpload>(),
  /** Newest first. */
  uploadIdList: [] as readonly string[],
  uploadListVisible: false,
  uploadListTab: UiDriveUploadListTab.upload,
  uploadInfo: new UiDriveUploadInfo(),
  downloadIdList: [] as readonly string[],
  downloadInfo: new UiDriveDownloadInfo(),
  sidebarContent: UiDriveSidebarContent.DirectoryInfo,
  search: new UiDriveSearch(),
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
