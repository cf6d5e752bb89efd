/** What a file message is doing, and what can be done with it. */
import { DriveFileSaveAction } from "~/actions/drive/drive_file_save";
import { DownloadedFileOpenAction, FileDownloadAction } from "~/actions/media/file_downloads";
import { MsgResendAction } from "~/actions/messages/msg_send";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { mayUseDrive } from "~/common/may_use_drive";
import { performAndTell } from "~/common/perform_and_tell";
import { showActionSheet } from "~/common/sheet/action_sheet";
import type * as dto from "~/dto";
import { fileDisplayName } from "~/store/entries/display_name";
import { msgDownloadKey } from "~/store/entries/lookup";
import { msgDelivery } from "~/store/entries/msg_predicates";
import type { UiDownloadItem, UiMsg } from "~/store/records";
import { emit } from "~/store/store";

const t = translator("common.msg_render.file");

/**
 * Derived from what fileMsgOf returns, so a field added there reaches the helpers below by itself.
 */
export type FileMsg = ReturnType<typeof fileMsgOf>;

/** While it is being sent its upload counts, and afterwards its download. */
export function fileMsgOf(msg: UiMsg, file: dto.File, download: UiDownloadItem | undefined) {
  const [upload] = msg.uploadList ?? [];
  const { isSending, hasFailed } = msgDelivery(msg);
  // A failed message doesn't count as sent, so its upload still supplies progress and task.
  const isSent = !isSending && !hasFailed;
  const progress = isSent ? download?.progress : upload?.progress;
  const isSaved = isSent && Boolean(download?.downloadedPath);
  // A paused download has progress that hasn't failed, so it can't begin again; it is resumed
  // through its task instead.
  const mayBegin = !progress || progress.isFailed;
  const canDownload = isSent && !isSaved && mayBegin && file.uri !== "";
  // The type uses `||`, so an empty one gives way to the message's mime, while the size uses `??`,
  // so an upload of 0 bytes keeps its 0.
  return {
    msgId: msg.msgId,
    file,
    name: fileDisplayName(msg, file),
    mimeType: upload?.file?.type || file.mime,
    size: upload?.file?.size ?? file.size,
    hasFailed,
    isSent,
    isSaved,
    canDownload,
    canSaveToDrive: canDownload || isSaved,
    progress,
    task: isSent ? download?.controller : upload?.uploadController,
  };
}

/** Holds what is moving, or offers what else there is. Nothing when there is nothing to do. */
export function fileMsgTap(msg: FileMsg): (() => void) | undefined {
  // Pausing comes before the choices, so while a transfer moves, a tap on the card opens no sheet.
  if (msg.progress?.isWorking) return () => msg.task?.pause();
  const choices = fileMsgChoices(msg);
  return choices.length > 0 ? () => void showActionSheet(choices) : undefined;
}

export function fileMsgDownload({ msgId, file }: FileMsg): void {
  emit(new FileDownloadAction({ downloadKey: msgDownloadKey(msgId), file }));
}

/** Lets the member choose a folder of the drive, and puts the file there. */
export function fileMsgSaveToDrive({ file }: FileMsg): void {
  // Without leave to use the drive the call ends here, and the folder page isn't opened.
  if (!mayUseDrive()) return;
  nav.push("/home/drive/pathSelect", {
    titleBuilder: () => t("save_to", "保存到"),
    onConfirm: async ({ targetFolderId: folderId, close }) => {
      const { ok } = await performAndTell(new DriveFileSaveAction({ file, folderId }), {
        done: t("save_to_my_drive.success", "已保存到“我的云盘”"),
        failed: t("save_to_my_drive.failed", "保存失败"),
      });
      // The folder page closes only on success; after a failure it stays open, and another folder
      // can be chosen.
      if (ok) close();
    },
  });
}

/**
 * Each entry is either false or a choice, and their order here is their order in the sheet. For a
 * sent, paused download without a saved path, canDownload and canSaveToDrive are both false, which
 * leaves just "继续下载" and "取消下载".
 */
function fileMsgChoices(msg: FileMsg) {
  const { msgId, task, isSent, isSaved, canDownload, canSaveToDrive, hasFailed } = msg;
  const isPaused = msg.progress?.isPause ?? false;
  const choices = [
    canSaveToDrive && {
      label: t("save_to_drive", "保存到“我的云盘”"),
      onTap: () => fileMsgSaveToDrive(msg),
    },
    isSaved && {
      label: t("use_external_app_to_open", "使用其他应用打开"),
      onTap: () => emit(new DownloadedFileOpenAction({ downloadKey: msgDownloadKey(msgId) })),
    },
    canDownload && {
      label: t("download_file", "下载文件到本地"),
      onTap: () => fileMsgDownload(msg),
    },
    isPaused && {
      label: isSent
        ? t("download_file_continue", "继续下载")
        : t("upload_file_continue", "继续上传"),
      onTap: () => task?.resume(),
    },
    isPaused && {
      label: isSent ? t("download_file_cancel", "取消下载") : t("upload_file_cancel", "取消上传"),
      onTap: () => task?.cancel(),
    },
    hasFailed && {
      label: t("resend", "重新发送"),
      onTap: () => emit(new MsgResendAction({ msgId })),
    },
  ];
  // Drops exactly `false`, so each condition above must be a real boolean. This is why isPaused
  // ends in `?? false`: an undefined would pass the filter and end up among the choices.
  return choices.filter((choice) => choice !== false);
}
