/**
 * Files of the server that a member gets onto this device. A saved one goes by the key of what it belongs
 * to, and outlives the app.
 */
import { memberStorage } from "~/api/secure_storage";
import { findFile } from "~/base/own_files";
import { plainName } from "~/base/plain_name";
import type { ChangesOf } from "~/base/record";
import { Refusal } from "~/base/refusal";
import { translate } from "~/base/text";
import { showInfoToast } from "~/base/toast";
import type * as dto from "~/dto";
import { platform } from "~/platform";
import { downloadItemUpdate } from "~/store/entries/download_item";
import { getDownloadItem } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import type { UiDownloadItem } from "~/store/records";
import { currentState, registerReducer, updateState } from "~/store/store";
import {
  downloadToTempFile,
  fileDownloadStart,
  ProgressData,
  type TransferRoad,
  tempDownloadGet,
} from "~/transfer";

interface OfDownload {
  /** As `msgDownloadKey` makes it. */
  readonly downloadKey: string;
}

/** Finds out whether a file was saved in an earlier run of the app, and is still there. */
export class DownloadedPathLoadAction extends action<OfDownload>() {}

/** Saves a file, and tells how that went. One that is paused goes on. */
export class FileDownloadAction extends action<
  OfDownload & { file: dto.File; road?: TransferRoad }
>() {}

/** Hands a saved file to the member once more. */
export class DownloadedFileOpenAction extends action<OfDownload>() {}

/** Fetches a video, so that it can be played. */
export class VideoDownloadAction extends action<{ file: dto.File }>() {}

export function fileDownloadsReducersRegister() {
  registerReducer(DownloadedPathLoadAction, async ({ downloadKey }) => {
    if (getDownloadItem(currentState(), downloadKey)) return;
    const path = await memberStorage.read(recordName(downloadKey));
    const isThere = typeof path === "string" && (await findFile(path)) !== undefined;
    if (getDownloadItem(currentState(), downloadKey)) return;
    change(downloadKey, { downloadedPath: isThere ? path : undefined });
  });

  registerReducer(FileDownloadAction, async ({ downloadKey, file, road }) => {
    const former = getDownloadItem(currentState(), downloadKey);
    if (former?.progress?.isPause) former.controller?.resume();
    if (former?.progress?.isWorking || former?.progress?.isPause) return;
    const variables = { name: plainName(file.filename) };
    /** Not once the member has given it up, or has left. */
    const isWanted = () => getDownloadItem(currentState(), downloadKey)?.controller === controller;
    const controller = fileDownloadStart(file, {
      saveToFile: true,
      road,
      onProgress: (progress) => isWanted() && change(downloadKey, { progress }),
      onSaved(downloadedPath) {
        if (!isWanted()) return;
        change(downloadKey, { downloadedPath });
        void memberStorage.write(recordName(downloadKey), downloadedPath);
      },
    });
    const progress = new ProgressData({ total: Number(file.size), isWorking: true });
    change(downloadKey, { controller, file, progress });
    const content = await controller.start();

    if (!isWanted()) return;
    if (content) {
      showInfoToast(
        translate("common.download_successful_name", "下载完成：{{name}}", { variables }),
      );
      return;
    }
    if (!getDownloadItem(currentState(), downloadKey)?.progress?.isFailed) {
      forget(downloadKey);
      return;
    }
    throw new Refusal(
      translate("common.download_error_name", "下载失败：{{name}}，文件损坏或已删除", {
        variables,
      }),
    );
  });

  registerReducer(DownloadedFileOpenAction, async ({ downloadKey }) => {
    const { downloadedPath } = getDownloadItem(currentState(), downloadKey) ?? {};
    const file = downloadedPath && (await findFile(downloadedPath));
    if (!file) {
      forget(downloadKey);
      await memberStorage.remove(recordName(downloadKey));
      throw new Refusal(translate("common.open_file_result.file_not_found", "找不到已下载文件"));
    }
    if (await platform.saveFile(file, file.name)) return;
    throw new Refusal(
      translate("common.open_file_result.permission_denied", "没有权限打开已下载文件"),
    );
  });

  registerReducer(VideoDownloadAction, async ({ file }) => {
    if ((await downloadToTempFile(file)) || !tempDownloadGet(file.uri)?.progress.isFailed) return;
    throw new Refusal(translate("common.download_video_error", "视频下载失败，文件损坏或已删除"));
  });
}

const recordName = (downloadKey: string) => `lm.downloaded.${downloadKey}`;

function change(downloadKey: string, patch: ChangesOf<UiDownloadItem>): void {
  updateState((state) => downloadItemUpdate(state, downloadKey, patch));
}

/** It can be downloaded anew. */
function forget(downloadKey: string): void {
  change(downloadKey, { controller: undefined, progress: undefined, downloadedPath: undefined });
}
