import { logError } from "~/base/log";
import type * as dto from "~/dto";
import { fileCacheInstance } from "./file_cache";
import type { RunningTask } from "./file_worker";
import type { TransferRoad } from "./in_turn";
import { ProgressData, type ProgressListener } from "./progress";
import type { TransferTask } from "./task";
import { LostFile } from "./unsent_copies";
import { uploadStart } from "./upload_task";

export interface UploadOptions {
  /** Gets the handle before the upload starts. */
  readonly onInit?: (task: TransferTask) => void;
  readonly onProgress?: ProgressListener;
  /** Hears why it failed: a `Refusal` when the server said no. */
  readonly onFailure?: (error: unknown) => void;
  readonly road?: TransferRoad;
}

/**
 * Sends a file to the server, once for all who want to send it. Nothing when that failed or the user
 * cancelled it; it never throws.
 */
export async function fileUpload(
  file: File | undefined,
  options: UploadOptions = {},
): Promise<dto.File | undefined> {
  if (!file || file instanceof LostFile) return undefined;
  const cache = fileCacheInstance();
  try {
    const former = cache.uploads.get(file);
    const upload = former && !former.isGivenUp ? former : new SharedUpload(file, options.road);
    cache.uploads.set(file, upload);
    const uploaded = await upload.join(options);
    if (uploaded?.uri) cache.put(uploaded.uri, file);
    return uploaded;
  } catch (error) {
    logError("upload failed", error);
    options.onFailure?.(error);
    return undefined;
  }
}

/** The way up of a file that may go to several chats. */
export class SharedUpload {
  private readonly listeners = new Set<ProgressListener>();
  private readonly task: RunningTask<dto.File | undefined>;
  private progress: ProgressData;
  /** The thread hears of it later. */
  private isCancelled = false;

  constructor(file: File, road?: TransferRoad) {
    this.progress = new ProgressData({ total: file.size, isWorking: true });
    const onProgress = (progress: ProgressData) => {
      this.progress = progress;
      for (const listener of this.listeners) listener(progress);
    };
    this.task = uploadStart(file, onProgress, road);
  }

  /** It has failed, or nobody wants it any more. */
  get isGivenUp(): boolean {
    return this.isCancelled || this.progress.isCancel;
  }

  /** Whoever cancels it leaves it to the others. */
  join({ onInit, onProgress }: UploadOptions): Promise<dto.File | undefined> {
    return new Promise((resolve, fail) => {
      const listener = (progress: ProgressData) => onProgress?.(progress);
      const cancel = () => {
        if (!this.listeners.has(listener)) return;
        if (this.listeners.size === 1) {
          this.isCancelled = true;
          return this.task.cancel();
        }
        this.listeners.delete(listener);
        listener(this.progress.with({ isWorking: false, isPause: false, isCancel: true }));
        resolve(undefined);
      };
      this.listeners.add(listener);
      const { pause, resume } = this.task;
      onInit?.({ pause, resume, cancel });
      listener(this.progress);
      this.task.result.then(resolve, fail);
    });
  }
}
