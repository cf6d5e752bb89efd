/** A phone that changes its network isn't told of connections that died with the old one. */
const SILENCE_MS = 30_000;

/** Ends one request: when it is told to, or when nothing has moved for long. */
export class Watch {
  private readonly request = new AbortController();
  private readonly abort = () => this.request.abort();
  private timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly outer: AbortSignal) {
    outer.addEventListener("abort", this.abort);
    if (outer.aborted) this.abort();
  }

  get signal(): AbortSignal {
    return this.request.signal;
  }

  /** From now on something has to move soon. */
  expectMore(): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(this.abort, SILENCE_MS);
  }

  /** Has to be called. What is still on its way is dropped. */
  end(): void {
    clearTimeout(this.timer);
    this.outer.removeEventListener("abort", this.abort);
    this.abort();
  }
}
