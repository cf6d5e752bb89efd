import { PullDirection } from "../../src/dto";

export interface PageRequest {
  /** The sequence id where the last page ended; it is not part of this one. */
  readonly begin: number;
  readonly limit: number;
  readonly direction: PullDirection;
}

/** A page of a list in which entry n has the sequence id n + 1, in the order of the list. */
export function pageOf<T>(list: readonly T[], { begin, limit, direction }: PageRequest) {
  const size = Math.max(1, limit);
  if (direction === PullDirection.NEWER) {
    const items = list.slice(begin, begin + size);
    const end = begin + items.length;
    return { items, hasMore: end < list.length, nextBegin: end };
  }
  const fromEnd = direction === PullDirection.LATEST || begin === 0;
  const end = fromEnd ? list.length : Math.min(begin - 1, list.length);
  const start = Math.max(0, end - size);
  return { items: list.slice(start, end), hasMore: start > 0, nextBegin: start + 1 };
}
