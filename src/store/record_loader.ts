import { atMost } from "~/base/at_most";
import { RequestBatcher } from "~/base/request_batcher";

const MAX_AGE_MS = 180_000;

/** A single notice can name thousands of users, and a message being sent mustn't wait for them. */
const inTurn = atMost(4);

export interface FetchOptions {
  /** Asks the server again, however fresh the record is. */
  readonly force?: boolean;
  /** Asks for everything about the record, also when it is fresh. */
  readonly fullInfo?: boolean;
}

/**
 * Loads the records of one kind by their keys, up to 50 with one call, and knows how fresh they are.
 * Who asks for one that is already on its way waits for the same answer.
 */
export class RecordLoader<R> {
  private readonly cameAt = new Map<string, number>();
  private readonly underway = new Map<string, Promise<void>>();
  private readonly plain = this.batcher(false);
  private readonly full = this.batcher(true);

  constructor(
    /** The stored record, and nothing for one that is known only in part. */
    private readonly find: (key: string) => R | undefined,
    /** Asks the server and stores what it answers. */
    private readonly load: (keys: readonly string[], fullInfo: boolean) => Promise<void>,
  ) {}

  /**
   * The records in the order of their ids, or nothing when one of them can't be had. `keys` are what
   * has to be fresh for that.
   */
  async fetch(
    ids: readonly string[],
    options: FetchOptions = {},
    keys = ids,
  ): Promise<readonly R[] | undefined> {
    await Promise.all(keys.map((key) => this.refresh(key, options)));
    const records = ids.flatMap((id) => this.find(id) ?? []);
    return records.length === ids.length ? records : undefined;
  }

  /** These have just come from the server, by whatever road. */
  came(keys: Iterable<string>): void {
    for (const key of keys) this.cameAt.set(key, Date.now());
  }

  /** Nothing is fresh any more. */
  reset(): void {
    this.cameAt.clear();
  }

  private isFresh(key: string): boolean {
    const cameAt = this.cameAt.get(key);
    return (
      cameAt !== undefined && Date.now() - cameAt <= MAX_AGE_MS && this.find(key) !== undefined
    );
  }

  private refresh(key: string, { force, fullInfo }: FetchOptions): Promise<void> | undefined {
    if (key === "") return undefined;
    if (!force && !fullInfo) {
      if (this.isFresh(key)) return undefined;
      const underway = this.underway.get(key);
      if (underway !== undefined) return underway;
    }
    const loaded = (fullInfo ? this.full : this.plain).add(key);
    this.underway.set(key, loaded);
    return loaded;
  }

  private batcher(fullInfo: boolean) {
    return new RequestBatcher<string>(async (keys) => {
      try {
        await inTurn(() => this.load([...new Set(keys)], fullInfo));
      } finally {
        for (const key of keys) this.underway.delete(key);
      }
    });
  }
}
