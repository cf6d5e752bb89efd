import { PullDirection } from "~/dto";

/** How the protocol asks for a part of a list whose entries are numbered from 1. */
export interface PullRequest {
  /** The number at which the last page ended; its entry isn't part of this one. */
  readonly begin: bigint;
  readonly limit: bigint;
  readonly direction: PullDirection;
}

/**
 * A page of the entries that match, in the order in which they were met: oldest first on the way to
 * newer ones, else newest first.
 */
export function pull<T>(
  list: readonly T[],
  { begin, limit, direction }: PullRequest,
  matches: (item: T) => boolean = () => true,
) {
  const newer = direction === PullDirection.NEWER;
  const fromEnd = direction === PullDirection.LATEST || begin === 0n;
  // The entry after number n has the index n, the one before it the index n - 2.
  const start = newer ? Number(begin) : fromEnd ? list.length - 1 : Number(begin) - 2;

  const items: T[] = [];
  let nextBegin = begin;
  const step = newer ? 1 : -1;
  for (let i = Math.min(start, list.length - 1 + Number(newer)); i in list; i += step) {
    const item = list[i] as T;
    if (!matches(item)) continue;
    if (items.length >= Math.max(1, Number(limit))) return { items, hasMore: true, nextBegin };
    items.push(item);
    nextBegin = BigInt(i + 1);
  }
  return { items, hasMore: false, nextBegin };
}

/** A page by "skip" and "limit", with the fields that go with it in every answer. */
export function sliceOf<T>(list: readonly T[], { skip, limit }: { skip: bigint; limit: bigint }) {
  const begin = Number(skip);
  const items = list.slice(begin, begin + (Number(limit) || 30));
  const hasMore = begin + items.length < list.length;
  return { items, paging: { size: BigInt(items.length), hasMore } };
}
