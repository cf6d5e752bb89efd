import { expect, test } from "vitest";
import * as dto from "~/dto";
import { readCounts } from "./read_counts";

// Columns are the message's total, the chat's members, the readers and the expected unread: 50, 45
// and 10 give 45 - 10 = 35, while 12, 3 and 10 would give -7 and are held at 0.
test.each([
  ["some have left since", 50n, 45n, 10n, 35],
  ["some have come since", 45n, 50n, 10n, 35],
  ["in a private chat", 1n, undefined, 0n, 1],
  ["by a server that doesn't say for how many it is", undefined, 45n, 10n, 35],
  ["those who have read it have left", 12n, 3n, 10n, 0],
])("how many haven't read a message: %s", (_, userTotalCount, members, userReadCount, unread) => {
  const reads = dto.make(dto.MsgPropReadSchema, { userReadCount, userTotalCount });
  expect(readCounts(reads, members)).toEqual({ read: Number(userReadCount), unread });
});
