/*
 * Carries calls from the interface thread to a connection worker and brings its answers and
 * updates back. Each call gets a number and waits in `pending` until a message with that number
 * settles it, while updates are decoded and handed to the callback given at the start. Requests
 * also run the other way: the worker can have this thread post something through the platform, and
 * hears the result under its own number. A module variable holds the running worker, and stopping
 * it settles whatever still waits.
 */
import { logError, logInfo } from "~/base/log";
import { type PostRequest, platform } from "~/platform";
import { ApiError, unknownError } from "./api_error";
import { SecureInfo } from "./context";
import {
  type ApiCall,
  type ApiUpdate,
  type CallFailure,
  decoded,
  type Encoded,
  type FromWorker,
  type InitApiResult,
  type SessionParams,
  type ToWorker,
} from "./messages";

/** A failure in the worker that the server has no code for. */
export class RemoteFailure extends Error {
  override readonly name = "RemoteFailure";

  constructor(
    readonly description: string,
    readonly stackTrace: string,
  ) {
    super(description);
  }
}

interface PendingWorkerCall {
  readonly fn: "initApi" | "callApi";
  complete(data: unknown): void;
  fail(error: Error): void;
}

/** The connection worker as the interface thread sees it. */
export class ApiWorker {
  private readonly thread = new Worker(new URL("./worker/main.ts", import.meta.url), {
    type: "module",
    name: "connection",
  });
  private readonly pending = new Map<number, PendingWorkerCall>();
  private callCounter = 0;
  private ready = false;

  constructor(
    private readonly onUpdate: (update: ApiUpdate) => void,
    onLoadFailure: () => void,
  ) {
    this.thread.onmessage = ({ data }: MessageEvent<FromWorker>) => this.handle(data);
    this.thread.onerror = ({ message }) => {
      logError("connection worker failed", message);
      // Until the worker has reported ready, an error means that it didn't load. Later ones are
      // only logged, and the waiting calls stay.
      if (!this.ready) onLoadFailure();
    };
  }

  async initApi(data: SessionParams): Promise<InitApiResult | undefined> {
    const result = await this.call<Encoded<InitApiResult> | undefined>({ fn: "initApi", data });
    if (!result) return undefined;
    // A message between threads loses the class of an object, so the plain fields are made into a
    // `SecureInfo` again.
    return { ...decoded<InitApiResult>(result), secureInfo: new SecureInfo(result.secureInfo) };
  }

  /** The encoded `Response`. */
  callApi(data: ApiCall): Promise<Uint8Array> {
    // The buffer is moved, not copied: `content` is empty here afterwards, so a repeated call must
    // encode its request anew.
    return this.call({ fn: "callApi", data }, [data.content.buffer]);
  }

  /** Messages wait in the port until the worker has loaded. */
  tell(message: ToWorker, moved: Transferable[] = []): void {
    this.thread.postMessage(message, moved);
  }

  /** Fails the waiting calls. A session that was still starting just ends: another takes its place. */
  stop(): void {
    this.thread.terminate();
    for (const call of this.pending.values()) {
      if (call.fn === "initApi") call.complete(undefined);
      else call.fail(unknownError());
    }
    this.pending.clear();
  }

  private call<R>(
    message: { fn: "initApi"; data: SessionParams } | { fn: "callApi"; data: ApiCall },
    moved?: Transferable[],
  ): Promise<R> {
    const id = ++this.callCounter;
    return new Promise<R>((resolve, fail) => {
      // Posting before the entry is made loses no answer, since messages are handled only after
      // this code has run. If posting throws, the promise fails and no entry is left behind.
      this.tell({ ...message, id }, moved);
      const complete = resolve as (data: unknown) => void;
      this.pending.set(id, { fn: message.fn, complete, fail });
    });
  }

  private handle(message: FromWorker): void {
    switch (message.fn) {
      case "ready":
        this.ready = true;
        return;
      case "updates":
        for (const update of message.data) this.report(update);
        return;
      case "complete":
        this.take(message.id)?.complete(message.data);
        return;
      case "completeError":
        this.take(message.id)?.fail(revived(message.data));
        return;
      case "post":
        void this.post(message.id, message.data);
    }
  }

  /** One that can't be read takes no other with it. */
  private report(update: Encoded<ApiUpdate>): void {
    try {
      this.onUpdate(decoded<ApiUpdate>(update));
    } catch (error) {
      logError(`a ${update.type} was dropped`, error);
    }
  }

  private async post(id: number, request: PostRequest): Promise<void> {
    // Where the platform has no `post`, the whole chain yields undefined, just as after a failure.
    // The worker is sent `posted` in both cases.
    const data = await platform.post?.(request).catch((error) => {
      logInfo(`the device got no answer: ${error}`);
      return undefined;
    });
    this.tell({ fn: "posted", id, data });
  }

  /**
   * Looking a call up also removes it, so it is settled once at most; an answer with an unknown
   * number is ignored.
   */
  private take(id: number): PendingWorkerCall | undefined {
    const call = this.pending.get(id);
    this.pending.delete(id);
    return call;
  }
}

/**
 * Failures cross as plain data. One with a code, such as 40000004, becomes an `ApiError` again,
 * which callers tell apart by that code.
 */
function revived(failure: CallFailure): Error {
  return "code" in failure
    ? new ApiError(failure.code, failure.msg)
    : new RemoteFailure(failure.description, failure.stackTrace);
}

let running: ApiWorker | undefined;

export function runningApiWorker(): ApiWorker | undefined {
  return running;
}

export function startApiWorker(onUpdate: (update: ApiUpdate) => void = () => {}): ApiWorker {
  // A worker that fails to load is thereby stopped and forgotten, which settles the calls already
  // waiting for it.
  running = new ApiWorker(onUpdate, stopApiWorker);
  return running;
}

export function stopApiWorker(): void {
  running?.stop();
  running = undefined;
}
