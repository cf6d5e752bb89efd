import { Listeners } from "~/base/listeners";
import type * as dto from "~/dto";
import { type DownloadTask, fileDownloadStart } from "./download";
import { fileCacheInstance, type LocalFile } from "./file_cache";
import { ProgressData, type ProgressListener } from "./progress";

export interface TempFileOptions {
  /** Gets the handle, which all who wait for the same file share. */
  readonly onTask?: (task: DownloadTask) => void;
  readonly onProgress?: ProgressListener;
}

interface SharedDownload {
  readonly task: DownloadTask;
  readonly listeners: Set<ProgressListener>;
  progress: ProgressData;
  readonly result: Promise<LocalFile | undefined>;
}

/** By the `uri` of the file: those under way, and those that failed and weren't tried again. */
const downloads = new Map<string, SharedDownload>();
const changes = new Listeners();

/**
 * The local copy of a file, which is downloaded if need be, once for all who want it. Nothing when it
 * can't be had; the next call tries again.
 */
export async function downloadToTempFile(
  file: dto.File,
  { onTask, onProgress }: TempFileOptions = {},
): Promise<LocalFile | undefined> {
  if (!file.uri) return undefined;
  const cache = fileCacheInstance();
  const known = cache.get(file.uri);
  if (known && (await isFileReadable(known.file))) {
    const { size } = known.file;
    onProgress?.(new ProgressData({ loaded: size, total: size, isSuccessful: true }));
    return known;
  }
  if (known) cache.forget(file.uri, known);
  if (cache !== fileCacheInstance()) return undefined; // the member has left

  const former = downloads.get(file.uri);
  const download = former && !former.progress.isCancel ? former : begin(file);
  if (onProgress) {
    download.listeners.add(onProgress);
    onProgress(download.progress);
  }
  onTask?.(download.task);
  if (download === former) download.task.resume(); // a new one runs, and a grid begins a hundred at once
  return download.result;
}

/** How far the copy of a file is, whoever asked for it. Nothing once it is here. */
export function tempDownloadGet(
  uri: string,
): Pick<SharedDownload, "task" | "progress"> | undefined {
  return downloads.get(uri);
}

/** Tells whenever one of the copies gets further. */
export const listenToTempDownloads = changes.add;

/** Members change and remove files of theirs, and a device that runs out of space may remove ours. */
export async function isFileReadable(file: File): Promise<boolean> {
  try {
    await file.slice(0, 1).arrayBuffer();
    return true;
  } catch {
    return false;
  }
}

/** Forgets what is under way; the workers have to be ended too. */
export function tempDownloadsReset(): void {
  downloads.clear();
  changes.tell();
}

function begin(file: dto.File): SharedDownload {
  const listeners = new Set<ProgressListener>();
  const task = fileDownloadStart(file, {
    onProgress(progress) {
      download.progress = progress;
      for (const listener of listeners) listener(progress);
      changes.tell();
    },
  });
  const download: SharedDownload = {
    task,
    listeners,
    progress: new ProgressData({ total: Number(file.size), isWorking: true }),
    result: fetchCopy(file, task).finally(() => {
      // After a sign-out the next member may have one of the same file.
      if (downloads.get(file.uri) !== download || download.progress.isFailed) return;
      downloads.delete(file.uri);
      changes.tell();
    }),
  };
  downloads.set(file.uri, download);
  changes.tell();
  return download;
}

async function fetchCopy(file: dto.File, task: DownloadTask): Promise<LocalFile | undefined> {
  const cache = fileCacheInstance();
  const copy = await task.start();
  return copy && cache.put(file.uri, copy);
}
