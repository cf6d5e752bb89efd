const BATCH_SIZE = 50;
const GATHER_MS = 10;

interface Batch<Job> {
  readonly jobs: Job[];
  readonly timer: ReturnType<typeof setTimeout>;
  readonly start: () => void;
  /** Settles as the run does. */
  readonly done: Promise<void>;
}

/** Gathers jobs and runs them together: 50 of them, or what came within 10 ms after the first. */
export class RequestBatcher<Job> {
  private gathering: Batch<Job> | undefined;

  constructor(private readonly run: (jobs: readonly Job[]) => void | Promise<void>) {}

  /** Settles when the job's batch has run, and never when that was dropped. */
  add(job: Job): Promise<void> {
    this.gathering ??= this.gather();
    const { jobs, start, done } = this.gathering;
    jobs.push(job);
    if (jobs.length === BATCH_SIZE) start();
    return done;
  }

  /** Drops what has been gathered. */
  reset(): void {
    clearTimeout(this.gathering?.timer);
    this.gathering = undefined;
  }

  private gather(): Batch<Job> {
    const jobs: Job[] = [];
    let begin = () => {};
    const begun = new Promise<void>((resolve) => {
      begin = resolve;
    });
    const start = () => {
      this.reset();
      begin();
    };
    return {
      jobs,
      start,
      timer: setTimeout(start, GATHER_MS),
      done: begun.then(() => this.run(jobs)),
    };
  }
}
