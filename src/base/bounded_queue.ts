export class QueueClosedError extends Error {
  override readonly name = "QueueClosedError";

  constructor() {
    super("closed");
  }
}

interface Waiting<T> {
  done(item: T): void;
  fail(error: Error): void;
}

/**
 * Hands items from one task to another in the order in which they come, and holds at most `capacity`
 * of them. Putting waits while it is full, taking while it is empty, so it also counts: whoever has
 * put something in holds one of `capacity` places until it is taken out.
 */
export class BoundedQueue<T> {
  private readonly items: T[] = [];
  private readonly putters: (Waiting<void> & { readonly item: T })[] = [];
  private readonly takers: Waiting<T>[] = [];
  private closed = false;

  constructor(private readonly capacity: number) {}

  async put(item: T): Promise<void> {
    if (this.closed) throw new QueueClosedError();
    const taker = this.takers.shift();
    if (taker) taker.done(item);
    else if (this.items.length < this.capacity) this.items.push(item);
    else await new Promise<void>((done, fail) => this.putters.push({ item, done, fail }));
  }

  async take(): Promise<T> {
    if (this.closed) throw new QueueClosedError();
    const putter = this.putters.shift();
    if (putter) {
      this.items.push(putter.item);
      putter.done();
    }
    if (this.items.length > 0) return this.items.shift() as T;
    return new Promise<T>((done, fail) => this.takers.push({ done, fail }));
  }

  /** For good. Whoever waits fails, and items that nobody took are lost. */
  close(): void {
    this.closed = true;
    for (const { fail } of [...this.putters.splice(0), ...this.takers.splice(0)]) {
      fail(new QueueClosedError());
    }
  }
}
