/** Files on their way into the drive and out of it, as far as the member asks for them. */
import { DriveDownloadAddAction } from "~/actions/drive/drive_downloads";
import { DriveUploadStartAction } from "~/actions/drive/drive_uploads";
import { DownloadedFileOpenAction } from "~/actions/media/file_downloads";
import { translator } from "~/base/text";
import { showInfoToast } from "~/base/toast";
import { iconDownload, iconFolder } from "~/common/icons";
import type * as dto from "~/dto";
import { platform } from "~/platform";
import { driveDownloadKey, getDownloadItem } from "~/store/entries/lookup";
import { currentState, emit } from "~/store/store";
import type { PopupEntry } from "~/widgets/popup_menu/PopupMenu";

const t = translator("pages.home.drive");

/**
 * Lets the member choose files of any kind for a folder, or for the top of their own space. Whether they
 * may put something there can turn out while they choose.
 */
export async function driveFilesUpload(folderId: string, mayAdd: Promise<boolean>): Promise<void> {
  const files = await platform.chooseFiles();
  if (files.length === 0 || !(await mayAdd)) return;
  emit(new DriveUploadStartAction({ files, driveParentNodeId: folderId }));
  showInfoToast(t("normal_space_page.added_to_upload_list", "已添加到上传列表"));
}

/** Folders can't be downloaded. */
export function driveFilesDownload(nodes: readonly dto.DriveNode[]): void {
  emit(new DriveDownloadAddAction({ nodes }));
  showInfoToast(t("normal_space_page.added_to_download_list", "已添加到下载列表"));
}

/** The entry of a file's menu that gets it onto this device, or hands it over once it is there. */
export function driveFileEntry(file: dto.DriveNode): PopupEntry {
  const downloadKey = driveDownloadKey(file.driveNodeId);
  return getDownloadItem(currentState(), downloadKey)?.downloadedPath
    ? {
        label: t("widgets.file_popup_menu.open_file", "打开文件"),
        icon: iconFolder,
        onTap: () => emit(new DownloadedFileOpenAction({ downloadKey })),
      }
    : {
        label: t("common.download", "下载"),
        icon: iconDownload,
        onTap: () => driveFilesDownload([file]),
      };
}
