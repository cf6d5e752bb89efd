/*
 * Checks how far the visible part of a chat grows, by a page in msgPagePlan or around a target in
 * msgJumpWindow. Lists come from msgPageApply, where jumps in the sequence ids are no gaps, or
 * from msgsApply, where they are. shownFrom then sets the viewport, and span reduces a window to
 * its first and last id. The expected numbers rest on a page of 30 messages.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { getChat } from "~/store/entries/lookup";
import { type UiMsgListItem, VamuxContext } from "~/store/records";
import { msgPageApply, msgsApply } from "./msg_arrival";
import { chatSetMsgListViewport } from "./msg_list";
import { msgJumpWindow, msgPagePlan } from "./msg_window";

const { NEWER, OLDER } = dto.PullDirection;

const range = (first: number, last: number, step = 1) =>
  Array.from({ length: Math.floor((last - first) / step) + 1 }, (_, index) => first + index * step);

/**
 * Message id and sequence id are the same number, so an expected range can be read as either.
 */
const msgs = (ids: readonly number[]) =>
  ids.map((id) =>
    dto.make(dto.MsgSchema, {
      msgId: `${id}`,
      msgBase: { msgBaseVersion: 1n, chatId: "c", chatSeqId: BigInt(id) },
    }),
  );

/** The server gave these as one page, with nothing between them left out. */
const paged = (state: VamuxContext, ids: readonly number[]) =>
  msgPageApply(state, "c", {
    direction: NEWER,
    chatSeqIdBegin: 0n,
    msgList: msgs(ids),
    hasMore: true,
  });

const shownFrom = (state: VamuxContext, first: number, last: number) => {
  const list = getChat(state, "c")?.msgList?.filter(
    ({ msgId }) => Number(msgId) >= first && Number(msgId) <= last,
  );
  return list ? chatSetMsgListViewport(state, "c", list) : state;
};

const span = (window?: Iterable<UiMsgListItem>) => {
  const ids = Array.from(window ?? [], ({ msgId }) => Number(msgId));
  return [ids[0], ids.at(-1)];
};

const empty = new VamuxContext();
const hundred = paged(empty, range(1, 100));

// From 31, 30 older messages fill a page and nothing is fetched; from 30 there are only 29, so the
// server is asked too. Among the odd ids, 30 messages before 71 reach back to 11.
test.each([
  ["30 older ones are there", shownFrom(hundred, 31, 60), OLDER, false, [1, 60]],
  ["29 older ones are there", shownFrom(hundred, 30, 60), OLDER, true, [1, 60]],
  ["30 newer ones are there", shownFrom(hundred, 31, 70), NEWER, false, [31, 100]],
  ["29 newer ones are there", shownFrom(hundred, 31, 71), NEWER, true, [31, 100]],
  [
    "one between them is missing",
    shownFrom(msgsApply(empty, msgs(range(1, 100).filter((id) => id !== 20))), 40, 60),
    OLDER,
    true,
    [21, 60],
  ],
  [
    "those between them don't show",
    shownFrom(paged(empty, range(1, 99, 2)), 71, 99),
    OLDER,
    false,
    [11, 99],
  ],
  [
    "a quote was loaded alone",
    shownFrom(paged(msgsApply(empty, msgs([7])), range(61, 100)), 71, 100),
    OLDER,
    true,
    [61, 100],
  ],
] as const)("a page more when %s", (_, state, direction, needFetch, expected) => {
  const plan = msgPagePlan(state, "c", direction);
  expect([plan.needFetch, span(plan.window)]).toEqual([needFetch, expected]);
});

// A whole window has 14 older and 15 newer messages, so 50 gives 36 to 65. Before 14 there are
// only 13, which leaves 1 to 29, not whole. When 60 to 80 is visible, 65 falls inside it and the
// window runs on to 80.
test.each([
  ["in the middle", shownFrom(hundred, 90, 100), "50", true, [36, 65]],
  ["near what is shown, which stays", shownFrom(hundred, 60, 80), "50", true, [36, 80]],
  ["near the beginning", shownFrom(hundred, 90, 100), "14", false, [1, 29]],
  ["near the end", shownFrom(hundred, 1, 20), "86", false, [72, 100]],
] as const)("a jump to a message %s", (_, state, msgId, isWhole, expected) => {
  const aim = msgJumpWindow(state, "c", msgId);
  expect([aim?.isWhole, span(aim?.window)]).toEqual([isWhole, expected]);
});
