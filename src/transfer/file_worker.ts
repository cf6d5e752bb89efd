import { ApiError, isServerRefusal } from "~/api/api_error";
import { logError } from "~/base/log";
import { fileWorkerCount } from "./limits";
import type {
  CompressedImage,
  CopyJob,
  CutJob,
  DownloadCalls,
  DownloadedFile,
  DownloadJob,
  Failure,
  FileWorkerCall,
  FromWorker,
  ImageCopy,
  ImageJob,
  Job,
  ToWorker,
  UploadCalls,
  UploadJob,
} from "./messages";
import { ProgressData, type ProgressListener } from "./progress";
import type { TransferTask } from "./task";

interface FileWorkerPendingCall {
  readonly calls: object;
  readonly onProgress?: ProgressListener;
  progress: ProgressData;
  complete(data: unknown): void;
  fail(error: Error): void;
}

/** A task that runs on a worker. */
export interface RunningTask<Result> extends TransferTask {
  readonly result: Promise<Result>;
}

/** One of the threads that move files, as the interface thread sees it. */
export class FileWorker {
  private readonly thread = new Worker(new URL("./worker/main.ts", import.meta.url), {
    type: "module",
    name: "files",
  });
  private readonly pending = new Map<number, FileWorkerPendingCall>();
  private messageCounter = 0;
  private ready = false;

  constructor(onLoadFailure: () => void) {
    this.thread.onmessage = ({ data }: MessageEvent<FromWorker>) => this.handleMessage(data);
    this.thread.onerror = ({ message }) => {
      logError("file worker failed", message);
      if (this.ready) return;
      onLoadFailure();
      this.stop("the file worker can't start");
    };
  }

  /** True once the file is on the server, nothing when the user cancelled it. */
  upload(data: UploadJob, calls: UploadCalls, onProgress?: ProgressListener) {
    return this.run<true | undefined>({ fn: "upload", data }, calls, onProgress);
  }

  /** Nothing when the user cancelled it. */
  download(data: DownloadJob, calls: DownloadCalls, onProgress?: ProgressListener) {
    return this.run<DownloadedFile | undefined>({ fn: "download", data }, calls, onProgress);
  }

  /** Fails when the browser can't read the picture. */
  compressImage(data: ImageJob): Promise<CompressedImage> {
    return this.run<CompressedImage>({ fn: "compressImage", data }).result;
  }

  /** Fails when the browser can't read the picture, as `cutImage` does. */
  copyImage(data: CopyJob): Promise<ImageCopy> {
    return this.run<ImageCopy>({ fn: "copyImage", data }).result;
  }

  cutImage(data: CutJob): Promise<Blob> {
    return this.run<Blob>({ fn: "cutImage", data }).result;
  }

  /** Ends the thread. Its tasks fail. */
  stop(reason: string): void {
    this.thread.terminate();
    for (const { progress, onProgress, fail } of this.pending.values()) {
      const ended = { isWorking: false, isPause: false, isFailed: true, isCancel: true };
      onProgress?.(progress.with({ ...ended, bytesPerSec: 0 }));
      fail(new Error(reason));
    }
    this.pending.clear();
  }

  private run<Result>(
    job: Job,
    calls: object = {},
    onProgress?: ProgressListener,
  ): RunningTask<Result> {
    const id = ++this.messageCounter;
    const result = new Promise<Result>((resolve, fail) => {
      const complete = resolve as (data: unknown) => void;
      this.pending.set(id, { calls, onProgress, progress: new ProgressData(), complete, fail });
    });
    // Messages wait until the worker has loaded, so what follows is never too early.
    this.send({ ...job, id });
    return {
      result,
      pause: () => this.send({ fn: "pause", id }),
      resume: () => this.send({ fn: "resume", id }),
      cancel: () => this.send({ fn: "cancel", id }),
    };
  }

  private handleMessage(message: FromWorker): void {
    if (message.fn === "ready") {
      this.ready = true;
      return;
    }
    const { id, fn, data } = message;
    const task = this.pending.get(id);
    if (!task) return;
    if (fn === "progress") {
      task.progress = new ProgressData(data);
      task.onProgress?.(task.progress);
      return;
    }
    if (fn === "call") {
      void this.answer(data, task.calls);
      return;
    }
    this.pending.delete(id);
    if (fn === "complete") task.complete(data);
    else task.fail(revived(data));
  }

  private async answer({ callId: id, name, arg }: FileWorkerCall, calls: object): Promise<void> {
    try {
      const call = (calls as Record<string, (arg: unknown) => Promise<unknown>>)[name];
      this.send({ fn: "callReturn", id, data: await call?.(arg) });
    } catch (error) {
      this.send({ fn: "callReturnError", id, data: failureOf(error) });
    }
  }

  private send(message: ToWorker): void {
    this.thread.postMessage(message);
  }
}

function failureOf(error: unknown): Failure {
  if (isServerRefusal(error)) return { code: error.code, message: error.msg };
  return { message: String(error) };
}

function revived({ code, message }: Failure): Error {
  return code === undefined ? new Error(message) : new ApiError(code, message);
}

let pool: (FileWorker | undefined)[] = [];
let rotation = 0;

/** Each worker in turn. One is made when it gets its first task. */
export function fileWorkerGet(): FileWorker {
  const workers = pool;
  const index = rotation++ % fileWorkerCount;
  workers[index] ??= new FileWorker(() => {
    workers[index] = undefined;
  });
  return workers[index];
}

/** Ends all workers and fails what they were doing. */
export function fileWorkerPoolReset(): void {
  const workers = pool;
  pool = [];
  rotation = 0;
  for (const worker of workers) worker?.stop("reset file worker");
}
