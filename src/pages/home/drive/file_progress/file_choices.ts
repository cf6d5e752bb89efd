/** Files that the member chooses to go into the drive or to come out of it. */
import { DriveDownloadAddAction } from "~/actions/drive/drive_downloads";
import { DriveUploadStartAction } from "~/actions/drive/drive_uploads";
import { translator } from "~/base/text";
import { showInfoToast } from "~/base/toast";
import type * as dto from "~/dto";
import { platform } from "~/platform";
import { emit } from "~/store/store";

const t = translator("pages.home.drive.normal_space_page");

/**
 * Asks for files of any kind and puts them into a folder, of which the member must be a manager. Call it
 * right after the tap: browsers open no choice of files later.
 */
export async function filesUpload(driveParentNodeId: string): Promise<void> {
  const files = await platform.chooseFiles();
  if (files.length === 0) return;
  emit(new DriveUploadStartAction({ files, driveParentNodeId }));
  showInfoToast(t("added_to_upload_list", "已添加到上传列表"));
}

/** Only files, no folders. */
export function filesDownload(nodes: readonly dto.DriveNode[]): void {
  emit(new DriveDownloadAddAction({ nodes }));
  showInfoToast(t("added_to_download_list", "已添加到下载列表"));
}
