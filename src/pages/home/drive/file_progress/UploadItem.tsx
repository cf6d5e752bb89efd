/*
 * Ties one upload in the store to the row that TransferItem draws. The id finds the entry, whose
 * file, progress and controller go down as props, while removal and retry come back up as actions.
 * Unlike a download, an upload hands over onRetry, so a failed one gets a retry button.
 */
import { DriveUploadRemoveAction, DriveUploadRetryAction } from "~/actions/drive/drive_uploads";
import { fileSizeFormat } from "~/base/file_size";
import { plainName } from "~/base/plain_name";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getDriveUpload } from "~/store/entries/lookup";
import { emit } from "~/store/store";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import { TransferItem } from "./TransferItem";

export function UploadItem({ uploadId }: { uploadId: string }) {
  const { t } = useTranslation("pages.home.drive.file_progress_page.widgets.file_upload_item");
  const upload = useStoreSelector((state) => getDriveUpload(state, uploadId), [uploadId]);
  // Without an entry all three are undefined, and the row stays in the preparing state with no
  // name.
  const { file, progress, uploadController } = upload ?? {};

  const remove = async () => {
    const question = {
      title: t("tips", "提示"),
      content: t("confirm_cancel_upload_mission", "是否取消正在上传的任务"),
    };
    // The question is for a paused upload alone, and a no leaves it as it is. Any other is removed
    // without asking.
    if (progress?.isPause && !(await showConfirmDialog(question))) return;
    emit(new DriveUploadRemoveAction({ uploadId }));
  };
  // Rounded down to whole bytes, and 0 as long as no speed is known.
  const speed = fileSizeFormat(Math.floor(progress?.bytesPerSec ?? 0));
  return (
    <TransferItem
      name={file && plainName(file.name)}
      mimeType={file?.type}
      progress={progress}
      task={uploadController}
      words={{
        preparing: t("upload_prepare", "准备上传中"),
        working: t("speed", "速度: {{speed}}/s", { variables: { speed } }),
        paused: t("pause_click_to_continue", "已暂停, 点击继续上传"),
        successful: t("upload_finished", "上传完成"),
        failed: t("upload_failed", "上传失败"),
        processing: t("upload_processing", "处理中"),
      }}
      onRemove={remove}
      onRetry={() => emit(new DriveUploadRetryAction({ uploadId }))}
    />
  );
}
