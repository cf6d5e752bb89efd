/**
 * Where messages are missing on this device. A number that is missing doesn't tell: messages that don't
 * show use up sequence ids as well. So each chat remembers the runs of ids in which the server has left
 * nothing out.
 */
import { chatUpsert } from "~/store/entries/chat_upsert";
import { getChat, getMsg } from "~/store/entries/lookup";
import type { MsgRun, UiChat, VamuxContext } from "~/store/records";

/** Nothing is missing between the least and the greatest of these. Runs that touch become one. */
export function msgRunAdd(
  state: VamuxContext,
  chatId: string,
  seqIds: readonly bigint[],
): VamuxContext {
  const chat = getChat(state, chatId);
  const [first, last] = spanOf(seqIds);
  if (!chat || first === undefined || last === undefined) return state;
  const touches = (run: MsgRun) => run[0] <= last + 1n && first <= run[1] + 1n;
  const [start = first, end = last] = spanOf([first, last, ...chat.msgRuns.filter(touches).flat()]);
  const others = chat.msgRuns.filter((run) => !touches(run));
  return chatUpsert(state, chatId, { msgRuns: [...others, [start, end]] });
}

export function spanOf(seqIds: readonly bigint[]): [least?: bigint, greatest?: bigint] {
  const sorted = [...seqIds].sort((a, b) => (a < b ? -1 : 1));
  return [sorted[0], sorted.at(-1)];
}

/**
 * Where one gets from an item of the list by up to so many steps, to newer ones or with a negative
 * count to older ones, without passing a gap.
 */
export function msgRunReach(
  state: VamuxContext,
  chat: UiChat,
  index: number,
  steps: number,
): number {
  const step = Math.sign(steps);
  const size = chat.msgList?.size ?? 0;
  let reached = index;
  while (reached !== index + steps) {
    const next = reached + step;
    if (next < 0 || next >= size || !isJoined(state, chat, reached, next)) break;
    reached = next;
  }
  return reached;
}

function isJoined(state: VamuxContext, chat: UiChat, index: number, next: number): boolean {
  const [a, b] = [seqIdAt(state, chat, index), seqIdAt(state, chat, next)];
  const [first, last] = a < b ? [a, b] : [b, a];
  return last - first <= 1n || chat.msgRuns.some((run) => run[0] <= first && last <= run[1]);
}

/** A message being sent has the id of the one before it. */
function seqIdAt(state: VamuxContext, chat: UiChat, index: number): bigint {
  return getMsg(state, chat.msgList?.get(index)?.msgId)?.msgBase?.chatSeqId ?? 0n;
}
