/*
 * Renders a file message as a card with its icon, name, size and state, and with buttons for what
 * can be done now. The message and its download item from the store are folded into one FileMsg by
 * fileMsgOf, and both components read that instead of working out the state again. Taps on the
 * card and on the buttons go to the helpers in file_msg, which emit actions or drive the transfer;
 * the progress then comes back through the message or the store.
 */
import { useEffect, useId } from "react";
import { DownloadedPathLoadAction } from "~/actions/media/file_downloads";
import { fileSizeFormat } from "~/base/file_size";
import { FileProgress } from "~/common/FileProgress";
import { FileTypeIcon } from "~/common/FileTypeIcon";
import { IconButton } from "~/common/IconButton";
import { iconCloud, iconDownload, iconFolder } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { MsgCard } from "~/common/msg_render/MsgCard";
import type { MsgContentProps } from "~/common/msg_render/render_options";
import { UnsupportedText } from "~/common/msg_render/UnsupportedText";
import { scaledFontSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getDownloadItem, msgDownloadKey } from "~/store/entries/lookup";
import { emit } from "~/store/store";
import { progressSizes } from "~/transfer/progress";
import {
  type FileMsg,
  fileMsgDownload,
  fileMsgOf,
  fileMsgSaveToDrive,
  fileMsgTap,
} from "./file_msg";
import styles from "./MsgRenderFile.module.css";

/** A file that goes up, or one to download. */
export function MsgRenderFile({ msg, content, options }: MsgContentProps<"file">) {
  const downloadKey = msgDownloadKey(msg.msgId);
  const download = useStoreSelector((state) => getDownloadItem(state, downloadKey), [downloadKey]);
  const fileMsg = fileMsgOf(msg, content.file, download);
  const { isSent, name, mimeType, progress } = fileMsg;
  const id = useId();
  // Asks for the path of an earlier download once the message counts as sent. It runs again when
  // sending ends or the key changes, but not on each step of the progress.
  useEffect(() => {
    if (isSent) emit(new DownloadedPathLoadAction({ downloadKey }));
  }, [isSent, downloadKey]);
  // Stands below the hooks, since React needs the same hooks to run in every render, with or
  // without a name.
  if (!name) return <UnsupportedText msg={msg} options={options} />;

  // Without progress, or after a failed transfer that neither works nor pauses, there is no bar.
  const isOnItsWay = progress?.isWorking || progress?.isPause;
  // The two ids, parted by a space, are those set on the name here and on the facts inside
  // FileStatus; they must stay in step.
  return (
    <MsgCard options={options} onTap={fileMsgTap(fileMsg)} nameIds={`${id}name ${id}facts`}>
      <div className={styles.file}>
        <FileTypeIcon mimeType={mimeType} fileName={name} />
        <div className={styles.words}>
          <p id={`${id}name`} className={styles.name}>
            {name}
          </p>
          <FileStatus fileMsg={fileMsg} factsId={`${id}facts`} />
        </div>
      </div>
      {isOnItsWay && (
        <div className={styles.progress}>
          <FileProgress progress={progress} shape="line" />
        </div>
      )}
    </MsgCard>
  );
}

function FileStatus({ fileMsg, factsId }: { fileMsg: FileMsg; factsId: string }) {
  const { t } = useTranslation("common.msg_render.file");
  const { size, hasFailed, isSaved, canDownload, canSaveToDrive, progress } = fileMsg;
  // A paused transfer shows its progress sizes in place of the file's size, and a moving one adds
  // its speed. The folder and the download button exclude each other, because canDownload requires
  // that the file isn't saved yet.
  return (
    <div className={styles.status}>
      <div id={factsId} className={styles.facts}>
        {hasFailed && <span className={styles.failed}>{t("upload_file_failed", "发送失败")}</span>}
        <span>{progress?.isPause ? progressSizes(progress) : fileSizeFormat(size)}</span>
        {progress?.isPause && <span>{t("is_pause", "已暂停")}</span>}
        {progress?.isWorking && <span>{fileSizeFormat(Math.round(progress.bytesPerSec))}/s</span>}
      </div>
      <span className={styles.actions}>
        {canSaveToDrive && (
          <IconButton
            className={styles.action}
            icon={iconCloud}
            size={scaledFontSize(20)}
            label={t("save_to_drive", "保存到“我的云盘”")}
            onTap={() => fileMsgSaveToDrive(fileMsg)}
          />
        )}
        {isSaved && <LmIcon icon={iconFolder} size={scaledFontSize(20)} />}
        {canDownload && (
          <IconButton
            className={styles.action}
            icon={iconDownload}
            size={scaledFontSize(20)}
            label={t("download_file", "下载文件到本地")}
            onTap={() => fileMsgDownload(fileMsg)}
          />
        )}
      </span>
    </div>
  );
}
