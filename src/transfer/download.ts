import { logError } from "~/base/log";
import * as dto from "~/dto";
import { platform } from "~/platform";
import { downloadUrlGet } from "./download_urls";
import { fileWorkerGet, type RunningTask } from "./file_worker";
import { inTurn, isPatient, type TransferRoad } from "./in_turn";
import type { DownloadedFile, DownloadJob } from "./messages";
import type { ProgressListener } from "./progress";
import type { TransferTask } from "./task";

export interface DownloadOptions {
  readonly onProgress?: ProgressListener;
  /** Hands the finished file to the user. Otherwise it is only for the app, until it ends. */
  readonly saveToFile?: boolean;
  /** The name to save it under, when not its own. */
  readonly fileName?: string;
  /** Hears where the saved file lies. */
  readonly onSaved?: (path: string) => void;
  /** Of a saved file. */
  readonly road?: TransferRoad;
}

/** A download that is ready to `start`. */
export function fileDownloadStart(file: dto.File, options: DownloadOptions = {}): DownloadTask {
  return new DownloadTask(file, options);
}

export class DownloadTask implements TransferTask {
  private running: RunningTask<DownloadedFile | undefined> | undefined;

  constructor(
    private readonly file: dto.File,
    private readonly options: DownloadOptions,
  ) {}

  /** The plain content, which stays on the disk until it is read. Nothing when it didn't come. */
  async start(): Promise<File | undefined> {
    const { onProgress, onSaved, saveToFile, road } = this.options;
    const calls = {
      fileDownloadUrlGet: downloadUrlGet,
      workingFolder: () => platform.workingFolder(),
    };
    const plan = { way: "down", road, size: Number(this.file.size) } as const;
    const job = this.job(saveToFile && isPatient(plan));
    const begin = (onProgress?: ProgressListener) =>
      fileWorkerGet().download(job, calls, onProgress);
    // What someone is about to look at comes at once.
    this.running = saveToFile ? inTurn(plan, begin, onProgress) : begin(onProgress);
    try {
      const downloaded = await this.running.result;
      if (!downloaded) return undefined;
      const { path, file } = downloaded;
      if (saveToFile) {
        onSaved?.(path);
        await platform.saveFile(file, file.name);
      }
      return file;
    } catch (error) {
      logError("download failed", error);
      return undefined;
    }
  }

  pause(): void {
    this.running?.pause();
  }

  resume(): void {
    this.running?.resume();
  }

  cancel(): void {
    this.running?.cancel();
  }

  private job(isPatient = false): DownloadJob {
    const { uri, filename, mime, size, hashList, encryption } = this.file;
    const { fileName, saveToFile = false } = this.options;
    const isEncrypted = dto.isSet(this.file, "encryption");
    return {
      uri,
      size: Number(size),
      hashList: hashList.map(({ hashAlgorithm, hash }) => ({ hashAlgorithm, hash })),
      storedSize: Number(isEncrypted ? encryption.encryptedSize : size),
      encryption: isEncrypted
        ? {
            encryptionAlgorithm: encryption.encryptionAlgorithm,
            // A copy: these bytes are a view of the whole answer that they came with.
            encryptionKey: new Uint8Array(encryption.encryptionKey),
          }
        : undefined,
      name: (saveToFile && fileName) || filename,
      mime,
      isSaved: saveToFile,
      isPatient,
    };
  }
}
