/** Transfers that begin a few at a time, in their order. Until its turn comes, one holds nothing. */
import type { RunningTask } from "./file_worker";
import { shortRequestSize } from "./limits";
import { ProgressData, type ProgressListener } from "./progress";

/** One keeps the connection busy by itself, and another one fills its gaps. */
const LONG_SIZE = 16 * 1024 * 1024;
const MAX_LONG_ONES = 2;
const MAX_SHORT_ONES = 6;

/** Files for a chat don't wait for those of the drive, and one for which someone waits for no other. */
export type TransferRoad = "chats" | "drive" | "awaited";

export interface TransferPlan {
  readonly way: "up" | "down";
  readonly road?: TransferRoad;
  readonly size: number;
}

/** Such transfers leave a connection to those for which someone is waiting. */
export function isPatient({ road, size }: TransferPlan): boolean {
  return road === "drive" || size >= LONG_SIZE;
}

type Begin<Result> = (onProgress: ProgressListener) => RunningTask<Result>;

/** Begins a transfer when its turn comes. It can be paused and cancelled before. */
export function inTurn<Result>(
  plan: TransferPlan,
  begin: Begin<Result>,
  onProgress?: ProgressListener,
): RunningTask<Result | undefined> {
  return new TaskInTurn(lineFor(plan), begin, plan.size, onProgress);
}

class TaskInTurn<Result> implements RunningTask<Result | undefined> {
  readonly result: Promise<Result | undefined>;
  private complete: (result?: Result | Promise<Result>) => void = () => {};
  private task?: RunningTask<Result>;
  private isPaused = false;
  private progress: ProgressData;

  constructor(
    private readonly line: Line,
    private readonly start: Begin<Result>,
    total: number,
    private readonly onProgress?: ProgressListener,
  ) {
    this.progress = new ProgressData({ total, isWorking: true });
    this.result = new Promise((resolve) => {
      this.complete = resolve;
    });
    line.join(this);
  }

  begin(): void {
    if (this.task) this.task.resume();
    else this.task = this.begun();
  }

  private begun(): RunningTask<Result> {
    const task = this.start((progress) => this.report(progress));
    this.complete(task.result);
    const leave = () => this.line.leave(this);
    task.result.then(leave, leave);
    return task;
  }

  readonly pause = () => {
    if (!this.progress.isWorking) return;
    this.isPaused = true;
    this.task?.pause();
    this.line.leave(this);
    this.report(this.progress);
  };

  readonly resume = () => {
    if (!this.progress.isPause) return;
    this.isPaused = false;
    this.report(this.progress);
    this.line.joinInFront(this);
  };

  readonly cancel = () => {
    if (this.task) return this.task.cancel();
    this.line.leave(this);
    this.report(this.progress.with({ isWorking: false, isPause: false, isCancel: true }));
    this.complete();
  };

  /** Whether it is paused was decided here. The thread hears of it later. */
  private report(progress: ProgressData): void {
    const isOnItsWay = progress.isWorking || progress.isPause;
    this.progress = progress.with({
      isWorking: isOnItsWay && !this.isPaused,
      isPause: isOnItsWay && this.isPaused,
      bytesPerSec: this.isPaused ? 0 : progress.bytesPerSec,
    });
    this.onProgress?.(this.progress);
  }
}

type Waiting = Pick<TaskInTurn<unknown>, "begin" | "cancel">;

class Line {
  private waiting: Waiting[] = [];
  private readonly running = new Set<Waiting>();

  constructor(private readonly maxRunning: number) {}

  join(task: Waiting): void {
    this.waiting.push(task);
    this.moveUp();
  }

  joinInFront(task: Waiting): void {
    this.waiting.unshift(task);
    this.moveUp();
  }

  leave(task: Waiting): void {
    if (!this.running.delete(task)) this.waiting = this.waiting.filter((other) => other !== task);
    this.moveUp();
  }

  close(): void {
    for (const task of this.waiting.splice(0)) task.cancel();
  }

  private moveUp(): void {
    while (this.running.size < this.maxRunning) {
      const next = this.waiting.shift();
      if (!next) return;
      this.running.add(next);
      next.begin();
    }
  }
}

const lines = new Map<string, Line>();

function lineFor({ way, road = "chats", size }: TransferPlan): Line {
  const isLong = size >= LONG_SIZE;
  // A voice clip goes at once as well, however many photos do.
  const isAtOnce = road === "awaited" || (road === "chats" && size < shortRequestSize);
  const maxRunning = isLong ? MAX_LONG_ONES : MAX_SHORT_ONES;
  const key = [way, road, isLong, isAtOnce].join();
  const line = lines.get(key) ?? new Line(isAtOnce ? Number.POSITIVE_INFINITY : maxRunning);
  lines.set(key, line);
  return line;
}

/** Gives up all that wait, so that nothing begins any more when those before them end. */
export function transferLinesReset(): void {
  const former = [...lines.values()];
  lines.clear();
  for (const line of former) line.close();
}
