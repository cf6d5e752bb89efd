/*
 * Ties one download in the store to the row that TransferItem draws. The key finds the entry,
 * whose file, progress and controller go down as props, and a removal comes back up as an action.
 * Pausing and resuming pass from the row straight to the controller.
 */
import { DriveDownloadRemoveAction } from "~/actions/drive/drive_downloads";
import { fileSizeFormat } from "~/base/file_size";
import { plainName } from "~/base/plain_name";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getDownloadItem } from "~/store/entries/lookup";
import { emit } from "~/store/store";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import { TransferItem } from "./TransferItem";

export function DownloadItem({ downloadKey }: { downloadKey: string }) {
  const { t } = useTranslation("pages.home.drive.file_progress_page.widgets.file_download_item");
  const download = useStoreSelector((state) => getDownloadItem(state, downloadKey), [downloadKey]);
  // Without an entry all three are undefined, and the row shows an empty name in the preparing
  // state.
  const { file, progress, controller } = download ?? {};

  const remove = async () => {
    const question = {
      title: t("tips", "提示"),
      content: t("confirm_cancel_download_mission", "是否取消正在下载的任务"),
    };
    // Only a paused download asks first. For a finished or failed one the check stops at isPause,
    // and it goes at once.
    if (progress?.isPause && !(await showConfirmDialog(question))) return;
    emit(new DriveDownloadRemoveAction({ downloadKey }));
  };
  const speed = fileSizeFormat(Math.floor(progress?.bytesPerSec ?? 0));
  return (
    <TransferItem
      name={file && plainName(file.filename)}
      mimeType={file?.mime}
      progress={progress}
      task={controller}
      words={{
        preparing: t("download_prepare", "准备下载中"),
        working: t("speed", "速度: {{speed}}/s", { variables: { speed } }),
        paused: t("pause_click_to_continue", "已暂停, 点击继续下载"),
        successful: t("download_finished", "下载完成"),
        failed: t("download_failed", "下载失败"),
        processing: t("download_processing", "处理中"),
      }}
      onRemove={remove}
    />
  );
}
