import { reconnected } from "~/actions/connected";
import { type ListPage, listPageSize } from "~/base/list_page";
import type { Outcome } from "~/store/store";

/** A list that comes page by page, as far as it has come. */
export interface PagedLoader<Item> {
  /** Absent until the first page is there. */
  readonly items?: readonly Item[];
  readonly keyOf: (item: Item) => string;
  /** Another number once `items` are those of another list. */
  readonly listNumber: number;
  /** By `performance.now()`: since then `items` may have changed. */
  readonly askedAtMs: number;
  readonly hasMore: boolean;
  readonly isLoading: boolean;
  /** What loads has failed before. */
  readonly isTriedAgain: boolean;
  /** The latest load failed. What had come before is still there. */
  readonly failure?: LoadFailure;
  /** Asks for the next page, unless something is on its way, has failed, or all is there. */
  readonly loadMore: () => void;
  /**
   * Asks for the same list again, and shows it once as much has come as there is now. A load on its way
   * ends first, or a list that changes all the time would never show anything new.
   */
  readonly reload: () => void;
}

export interface LoadFailure {
  /** In words for the member, where there is something particular to say. */
  readonly reason?: string;
  readonly retry: () => void;
}

/** `limit` is how many rows are wanted. Whoever has pages of one size gives those. */
export type PageLoad<Item> = (begin: bigint, limit: bigint) => Promise<Outcome<ListPage<Item>>>;

/** A reload needs all that shows, and in usual pages it would take long. */
const MOST_AT_ONCE = 500;

/** That there was nothing in the list before mustn't pass for the answer to this one for longer. */
const OUTDATED_MS = 300;
/** What never gets an answer would be asked for ever, and each time end the connection. */
const MOST_REPEATS = 5;

/** The work behind `usePagedLoader`: one load at a time. */
export class PagedLoading<Item> {
  state: PagedLoader<Item>;
  private load?: PageLoad<Item>;
  private latestLoad = 0;
  private isAsking = false;
  /** What is on its way may be outdated when it comes. */
  private isReloadDue = false;
  /** How many loads got lost on their way, one after the other. */
  private lostCount = 0;
  private typingPause?: ReturnType<typeof setTimeout>;
  /** Where the next page begins; absent until this list's first one has come. */
  private next?: bigint;

  constructor(
    keyOf: (item: Item) => string,
    private readonly onChange: () => void,
  ) {
    this.state = {
      keyOf,
      listNumber: 0,
      askedAtMs: 0,
      hasMore: false,
      isLoading: false,
      isTriedAgain: false,
      loadMore: () => {
        const { items, hasMore, isLoading, failure } = this.state;
        if (hasMore && !isLoading && !failure) void this.loadFrom(this.next, items);
      },
      reload: () => {
        if (this.isAsking) this.isReloadDue = true;
        else void this.loadFrom();
      },
    };
  }

  /**
   * Goes over to another list, or to none. While someone types which one, the last one stays unless
   * `clearsAtOnce`.
   */
  begin(load: PageLoad<Item> | undefined, typingPauseMs?: number, clearsAtOnce = false): void {
    const isLastKept = load && typingPauseMs !== undefined && !clearsAtOnce;
    this.end();
    this.load = load;
    this.lostCount = 0;
    this.next = undefined;
    this.change({
      items: isLastKept ? this.state.items : undefined,
      hasMore: false,
      isLoading: load !== undefined,
      isTriedAgain: false,
      failure: undefined,
    });
    if (typingPauseMs) this.typingPause = setTimeout(this.state.reload, typingPauseMs);
    else this.state.reload();
  }

  /** What is on its way comes to nothing. */
  end(): void {
    this.latestLoad++;
    this.isAsking = false;
    clearTimeout(this.typingPause);
  }

  private async loadFrom(begin = 0n, before: readonly Item[] = []): Promise<void> {
    if (!this.load) return;
    this.end();
    const thisLoad = this.latestLoad;
    this.isAsking = true;
    this.isReloadDue = false;
    const isTriedAgain = this.state.failure !== undefined;
    const askedAtMs = begin === 0n ? performance.now() : this.state.askedAtMs;
    this.change({ isLoading: true, isTriedAgain, failure: undefined });

    const { keyOf, listNumber, items: shown = [] } = this.state;
    const isOther = this.next === undefined;
    const shownCount = isOther ? 0 : shown.length;
    let leastCount = shownCount;
    if (isOther && this.state.items?.length === 0) {
      setTimeout(() => {
        const isWaiting = thisLoad === this.latestLoad && this.state.isLoading;
        if (isWaiting) this.change({ items: undefined });
      }, OUTDATED_MS);
    }
    // What others add meanwhile moves rows on to the next page, and they come again.
    const items = new Map(before.map((item) => [keyOf(item), item]));
    const shownKeys = new Set(shown.map(keyOf));
    let next = begin;
    let hasMore: boolean;
    do {
      const nextConnection = reconnected(); // it may stand before the load has failed
      const missing = BigInt(Math.min(leastCount - items.size, MOST_AT_ONCE));
      const limit = missing > listPageSize ? missing : listPageSize;
      const { value: page, reason } = await this.load(next, limit);
      if (thisLoad !== this.latestLoad) return;
      if (!page) {
        this.isAsking = false;
        const retry = () =>
          void (this.isReloadDue ? this.loadFrom() : this.loadFrom(begin, before));
        const failure = { reason, retry };
        this.change({ items: isOther ? undefined : shown, isLoading: false, failure });
        if (reason || ++this.lostCount > MOST_REPEATS) return;
        await nextConnection;
        if (thisLoad === this.latestLoad) retry();
        return;
      }
      if (items.size < shownCount) {
        // What is new moves the last ones on, and one may be reading there.
        leastCount += page.items.filter((item) => !shownKeys.has(keyOf(item))).length;
      }
      for (const item of page.items) items.set(keyOf(item), item);
      const end = page.next ?? next + BigInt(page.items.length);
      hasMore = page.hasMore && end !== next;
      next = end;
    } while (hasMore && items.size < leastCount);

    this.lostCount = 0;
    this.next = next;
    this.change({
      items: [...items.values()],
      listNumber: isOther ? listNumber + 1 : listNumber,
      askedAtMs,
      hasMore,
      isLoading: false,
    });
    this.isAsking = false;
    if (this.isReloadDue) void this.loadFrom();
  }

  private change(fields: Partial<PagedLoader<Item>>): void {
    this.state = { ...this.state, ...fields };
    this.onChange();
  }
}
