import { delayMs } from "~/base/delay";
import type { ProgressFields } from "~/transfer/messages";
import { ProgressMeter } from "./progress_meter";

const REPORT_MS = 1000;

type State = "working" | "paused" | "successful" | "failed" | "cancelled";

/** An upload or download while it runs: how far it is, and what the user wants of it. */
export class Transfer {
  private state: State = "working";
  private meter = new ProgressMeter(Date.now());
  private timer?: ReturnType<typeof setInterval>;
  private interruption = new AbortController();
  private goOn = () => {};
  private resumed = Promise.resolve();

  constructor(
    private readonly total: number,
    private readonly onProgress: (progress: ProgressFields) => void,
  ) {}

  /** Aborted by the next pause, and by the end. Whatever moves bytes or waits goes by it. */
  get signal(): AbortSignal {
    return this.interruption.signal;
  }

  get isCancelled(): boolean {
    return this.state === "cancelled";
  }

  /** From now on progress is told every second, not only when the user does something. */
  start(): void {
    this.meter = new ProgressMeter(Date.now());
    this.report({ loaded: 0, bytesPerSec: 0 });
    if (this.state === "working") this.reportRegularly();
  }

  moved(bytes: number): void {
    this.meter.loaded += bytes;
  }

  /** Waits while paused. Fails when there is nothing to go on with. */
  async whenWorking(): Promise<void> {
    while (this.state === "paused") await this.resumed;
    if (this.state !== "working") throw new Error("already cancel");
  }

  /** Waits that long, or until interrupted. */
  rest(ms: number): Promise<void> {
    return this.waitFor(delayMs(ms));
  }

  /** Waits until that has happened, or until interrupted. */
  waitFor(event: Promise<void>): Promise<void> {
    const { signal } = this;
    return new Promise((done) => {
      void event.then(done);
      if (signal.aborted) done();
      else signal.addEventListener("abort", () => done());
    });
  }

  pause(): void {
    if (this.state !== "working") return;
    this.resumed = new Promise((resolve) => {
      this.goOn = resolve;
    });
    this.change("paused");
  }

  resume(): void {
    if (this.state !== "paused") return;
    this.interruption = new AbortController();
    this.meter.forgetSpeed();
    this.change("working");
    this.reportRegularly();
  }

  cancel(): void {
    this.end("cancelled");
  }

  succeed(): void {
    this.end("successful");
  }

  fail(): void {
    this.end("failed");
  }

  private end(state: State): void {
    if (this.state === "working" || this.state === "paused") this.change(state);
  }

  private change(state: State): void {
    this.state = state;
    if (state !== "working") {
      clearInterval(this.timer);
      this.interruption.abort();
    }
    if (state !== "paused") this.goOn();
    this.report();
  }

  private reportRegularly(): void {
    clearInterval(this.timer);
    this.timer = setInterval(() => this.report(), REPORT_MS);
  }

  private report(measured = this.meter.measure(Date.now())): void {
    this.onProgress({
      ...measured,
      total: this.total,
      isWorking: this.state === "working",
      isPause: this.state === "paused",
      isSuccessful: this.state === "successful",
      isFailed: this.state === "failed",
      isCancel: this.state === "cancelled" || this.state === "failed",
    });
  }
}
