import { DriveNodeAccessGetAction } from "~/actions/drive/drive_nodes";
import { delayMs } from "~/base/delay";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { iconFolderAdd, iconInfoCircle, iconVideoUpload } from "~/common/icons";
import { driveFilesUpload } from "~/pages/home/drive/file_operations";
import { driveFolderCreate } from "~/pages/home/drive/name_edit";
import { canManageNode } from "~/store/drive/drive_node";
import type { DrivePlace } from "~/store/drive/drive_place";
import { perform } from "~/store/store";
import { popupMenuShow } from "~/widgets/popup_menu/PopupMenu";

const t = translator("pages.home.drive.normal_space_page");

/** Browsers open the choice of files only soon after a tap, and otherwise say nothing. */
const LONGEST_WAIT_MS = 1000;

/** Offers what can be done with the folder that is open. */
export function addMenuShow(button: HTMLElement, place: DrivePlace, openDetail: () => void): void {
  const mayAdd = mayAddTo(place);
  // All folders of a space lie on one page, so that alone doesn't tell whether the member has gone on.
  const page = nav.topPage;
  const isInView = () => nav.topPage === page && button.checkVisibility();
  const create = async () => {
    if ((await mayAdd()) && isInView()) driveFolderCreate(place);
  };
  const upload = async () => {
    const answer = mayAdd();
    const isRefused = (await Promise.race([answer, delayMs(LONGEST_WAIT_MS)])) === false;
    if (!isRefused && isInView()) await driveFilesUpload(place.folderId, answer);
  };
  void popupMenuShow(button, [
    {
      label: t("upload_files", "上传文件"),
      icon: iconVideoUpload,
      onTap: () => void upload(),
    },
    {
      label: t("create_directory", "新建文件夹"),
      icon: iconFolderAdd,
      onTap: () => void create(),
    },
    // The top of a space has nothing to tell.
    ...(place.folderId
      ? [{ label: t("detail_info", "详细信息"), icon: iconInfoCircle, onTap: openDetail }]
      : []),
  ]);
}

/**
 * Asks whether the member may add something there, and gives the way to the answer, which tells them when
 * they may not. It is asked before they choose: a browser opens the choice of files only soon after a tap.
 */
function mayAddTo({ folderId }: DrivePlace): () => Promise<boolean> {
  if (!folderId) return async () => true; // the top of one's own space
  const answer = perform(new DriveNodeAccessGetAction({ driveNodeId: folderId }));
  return async () => {
    const { value, reason } = await answer;
    if (value && canManageNode(value.driveNode)) return true;
    showErrorToast(
      value
        ? t("common.no_permission", "无权限")
        : (reason ?? t("access_get_error", "文件夹权限获取失败")),
    );
    return false;
  };
}
