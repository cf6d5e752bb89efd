import { Map as ImmutableMap } from "immutable";
import { optional, record } from "~/base/record";
import type * as dto from "~/dto";
import type { ProgressData } from "~/transfer/progress";
import type { TransferTask } from "~/transfer/task";

/** A file on its way into a folder of the drive. */
export class UiDriveFileUpload extends record("UiDriveFileUpload", {
  uploadId: "",
  /** Empty at the top of the member's own space. */
  driveParentNodeId: "",
  file: optional<File>(),
  /** Absent while the file is made ready. */
  progress: optional<ProgressData>(),
  uploadController: optional<TransferTask>(),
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
  /** How often each place has changed by what was done here. `drivePlacesChange` counts. */
  changesByPlace: ImmutableMap<string, number>(),
  /** When a folder or file was deleted or moved here, by its id and `performance.now()`. */
  leftAtMsById: ImmutableMap<string, number>(),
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
