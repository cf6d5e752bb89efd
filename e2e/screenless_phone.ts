/*
 * Runs the lab in a worker thread that is started by the first run and serves the later ones too.
 * A run travels there as source text with a number, and its answer comes back under the same
 * number and settles the caller's promise. A crash of the thread fails what is pending and is kept
 * for whoever asks next.
 */
import { createInterface } from "node:readline";
import { Worker } from "node:worker_threads";
import type { LocalServer } from "../server";
import { endThread } from "./lab/end_thread.mjs";
import type { Run, RunEnd } from "./lab/screenless";
import { type LabRun, type Owner, Person } from "./person";

interface PendingRun {
  resolve(result: unknown): void;
  fail(error: unknown): void;
}

/** Someone whose phone has no screen: the real rooms and connection run in threads of Node. */
export class ScreenlessPhone extends Person {
  private thread?: Worker;
  private prelude = "";
  private readonly runs = new Map<number, PendingRun>();
  private lastRun = 0;

  constructor(
    owner: Owner,
    server: LocalServer,
    /** The built file of the lab. */
    private readonly labUrl: string,
  ) {
    super(owner, server);
  }

  override async prepare(source: string): Promise<void> {
    // Read once, when the thread starts, so a script has to be prepared before the first run.
    this.prelude += source;
  }

  override async lab<R, A = undefined>(run: LabRun<R, A>, arg?: A): Promise<R> {
    const [crash] = this.uncaughtErrors;
    // A crashed thread answers nothing more, and a new run would wait for ever.
    if (crash) throw crash;
    this.thread ??= this.start();
    const thread = this.thread;
    return new Promise<R>((resolve, fail) => {
      const id = ++this.lastRun;
      this.runs.set(id, { resolve: resolve as PendingRun["resolve"], fail });
      // Only the text of the function is sent, so it can't use variables from around it; what it
      // needs comes in arg.
      thread.postMessage({ id, source: String(run), arg } satisfies Run);
    });
  }

  async end(): Promise<void> {
    if (this.thread) await endThread(this.thread);
  }

  private start(): Worker {
    const { labUrl: url, prelude, server } = this;
    const thread = new Worker(new URL("./lab/thread.mjs", import.meta.url), {
      workerData: { url, prelude, backendUrl: server.url },
      stdout: true,
    });
    createInterface(thread.stdout).on("line", (line) => this.log.push(line));
    thread.on("message", ({ id, result, error }: RunEnd) => {
      if (error) this.runs.get(id)?.fail(error);
      else this.runs.get(id)?.resolve(result);
      this.runs.delete(id);
    });
    thread.on("error", (error) => {
      this.uncaughtErrors.push(error);
      for (const { fail } of this.runs.values()) fail(error);
    });
    return thread;
  }
}
