import * as dto from "~/dto";

/**
 * How many have read a message and how many haven't. Members come and go after it was written, so of the
 * two figures for all of them the lower one counts.
 */
export function readCounts(reads: dto.MsgPropRead | undefined, memberCount: bigint | undefined) {
  const read = Number(reads?.userReadCount ?? 0n);
  const totals = [
    reads && dto.isSet(reads, "userTotalCount") ? reads.userTotalCount : undefined,
    memberCount,
  ].filter((total) => total !== undefined);
  const total = totals.length > 0 ? Math.min(...totals.map(Number)) : 0;
  return { read, unread: Math.max(0, total - read) };
}
