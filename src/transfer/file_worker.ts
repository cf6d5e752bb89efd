import { ApiError, isServerRefusal } from "~/api/api_error";
import { logError } from "~/base/log";
import { Refusal } from "~/base/refusal";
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
  KeepJob,
  ToWorker,
  UploadCalls,
  UploadJob,
} from "./messages";
import { ProgressData, type ProgressListener } from "./progress";
import type { TransferTask } from "./task";

interface FileWorkerPendingCall {
  /** For a thread, when there is none. */
  readonly canWait: boolean;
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

const waitingJobs: readonly Job["fn"][] = ["upload", "download", "keepCopy"];
/** While the network is away, so may be the thread's script. */
const REST_MS = 3000;

/** One of the threads that move files, as the interface thread sees it. */
export class FileWorker {
  private thread: Worker | undefined;
  private isReady = false;
  private nextBegin?: ReturnType<typeof setTimeout>;
  private readonly pending = new Map<number, FileWorkerPendingCall>();
  /** Until a thread is ready. When that never happens, another one hears it. */
  private unheard: ToWorker[] = [];
  private messageCounter = 0;

  /** True once the file is on the server, nothing when the user cancelled it. */
  upload(data: UploadJob, calls: UploadCalls, onProgress?: ProgressListener) {
    return this.run<true | undefined>({ fn: "upload", data }, calls, onProgress);
  }

  /** Nothing when the user cancelled it. */
  download(data: DownloadJob, calls: DownloadCalls, onProgress?: ProgressListener) {
    return this.run<DownloadedFile | undefined>({ fn: "download", data }, calls, onProgress);
  }

  /** Fails when the device has no room for it. */
  keepCopy(data: KeepJob): Promise<void> {
    return this.run<void>({ fn: "keepCopy", data }).result;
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
    clearTimeout(this.nextBegin);
    this.thread?.terminate();
    for (const id of this.pending.keys()) this.fail(id, new Error(reason));
  }

  private begin(): void {
    clearTimeout(this.nextBegin);
    const thread = new Worker(new URL("./worker/main.ts", import.meta.url), {
      type: "module",
      name: "files",
    });
    thread.onmessage = ({ data }: MessageEvent<FromWorker>) => this.handleMessage(data);
    thread.onerror = ({ message }) => {
      logError("file worker failed", message);
      if (!this.isReady) this.scriptMissing();
    };
    this.thread = thread;
    for (const message of this.unheard) thread.postMessage(message);
  }

  /** Transfers would wait for the network anyway. Nobody waits long for anything else. */
  private scriptMissing(): void {
    this.thread = undefined;
    for (const [id, { canWait }] of this.pending) {
      if (!canWait) this.fail(id, new Refusal());
    }
    this.unheard = this.unheard.filter(({ id }) => this.pending.has(id));
    if (this.pending.size > 0) this.nextBegin = setTimeout(() => this.begin(), REST_MS);
  }

  private fail(id: number, error: Error): void {
    const task = this.pending.get(id);
    this.pending.delete(id);
    const ended = { isWorking: false, isPause: false, isFailed: true, isCancel: true };
    task?.onProgress?.(task.progress.with({ ...ended, bytesPerSec: 0 }));
    task?.fail(error);
  }

  private run<Result>(
    job: Job,
    calls: object = {},
    onProgress?: ProgressListener,
  ): RunningTask<Result> {
    const id = ++this.messageCounter;
    const canWait = waitingJobs.includes(job.fn);
    const result = new Promise<Result>((resolve, fail) => {
      const complete = resolve as (data: unknown) => void;
      const progress = new ProgressData();
      this.pending.set(id, { canWait, calls, onProgress, progress, complete, fail });
    });
    this.send({ ...job, id });
    if (!this.thread) this.begin();
    return {
      result,
      pause: () => this.send({ fn: "pause", id }),
      resume: () => this.send({ fn: "resume", id }),
      cancel: () => (this.thread ? this.send({ fn: "cancel", id }) : this.drop(id)),
    };
  }

  /** Without a thread nobody else answers. */
  private drop(id: number): void {
    const task = this.pending.get(id);
    this.pending.delete(id);
    this.unheard = this.unheard.filter((message) => message.id !== id);
    task?.onProgress?.(task.progress.with({ isWorking: false, isPause: false, isCancel: true }));
    task?.complete(undefined);
  }

  private handleMessage(message: FromWorker): void {
    if (message.fn === "ready") {
      this.isReady = true;
      this.unheard = [];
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
    if (!this.isReady) this.unheard.push(message);
    this.thread?.postMessage(message);
  }
}

function failureOf(error: unknown): Failure {
  if (isServerRefusal(error)) return { code: error.code, message: error.msg };
  return { message: String(error) };
}

function revived({ code, message }: Failure): Error {
  return code === undefined ? new Error(message) : new ApiError(code, message);
}

let pool: FileWorker[] = [];
let rotation = 0;

/** Each worker in turn. Its thread begins with its first task. */
export function fileWorkerGet(): FileWorker {
  const workers = pool;
  const index = rotation++ % fileWorkerCount;
  workers[index] ??= new FileWorker();
  return workers[index];
}

/** Ends all workers and fails what they were doing. */
export function fileWorkerPoolReset(): void {
  const workers = pool;
  pool = [];
  rotation = 0;
  for (const worker of workers) worker.stop("reset file worker");
}
