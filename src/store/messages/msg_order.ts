/**
 * My messages stay where they stood when I wrote them, so that none moves when the server has it. But if
 * others were faster, that isn't where the server has it, and everyone is to read a chat in one order.
 */
import { MsgStatus } from "~/dto";
import { getChat, getMsg } from "~/store/entries/lookup";
import { isMsgLocalOnly } from "~/store/entries/msg_predicates";
import { msgPlaceOf, msgUpsert } from "~/store/entries/msg_upsert";
import { type UiMsg, UiMsgListItem, type VamuxContext } from "~/store/records";
import { chatMsgListInsert, chatMsgListRemove, msgListLowerBound } from "./msg_list";
import { spanOf } from "./msg_runs";

/**
 * After these have come into the list of their chat: messages of mine that they overtook move behind them,
 * and those still on their way stay the last.
 */
export function msgOrderMend(
  state: VamuxContext,
  chatId: string,
  msgIds: readonly string[],
): VamuxContext {
  const msgs = msgsAround(state, chatId, msgIds);
  const sent = msgs.filter((msg) => !isMsgLocalOnly(msg) && serverPlace(msg) > 0n);
  if (sent.every((msg, index) => serverPlace(sent[index - 1]) <= serverPlace(msg))) return state;

  const moving = sent.filter((msg) => !isAtServerPlace(msg));
  let next = state;
  for (const msg of moving) next = msgMove(next, chatId, msg, serverPlace(msg));
  for (const msg of msgs.filter(isOnItsWay)) {
    const { maxChatSeqIdClient = 0n } = getChat(next, chatId) ?? {};
    next = msgMove(next, chatId, msg, maxChatSeqIdClient + 1n);
  }
  const movedIds = moving.map(({ msgId }) => msgId);
  return msgOrderMend(next, chatId, movedIds); // there they may have overtaken others
}

function msgMove(
  state: VamuxContext,
  chatId: string,
  msg: UiMsg,
  chatSeqIdClient: bigint,
): VamuxContext {
  const rest = chatMsgListRemove(state, chatId, UiMsgListItem.fromUiMsg(msg));
  const moved = msgUpsert(rest, msg.msgId, { chatSeqIdClient });
  return chatMsgListInsert(moved, chatId, [msg.msgId]);
}

/** As far as the next ones that stand where the server has them. */
function msgsAround(
  state: VamuxContext,
  chatId: string,
  msgIds: readonly string[],
): readonly UiMsg[] {
  const list = getChat(state, chatId)?.msgList;
  const [first, last] = spanOf(
    msgIds.flatMap((msgId) => getMsg(state, msgId)?.chatSeqIdClient ?? []),
  );
  if (!list || first === undefined || last === undefined) return [];

  const at = (index: number) => getMsg(state, list.get(index)?.msgId);
  let start = msgListLowerBound(list, new UiMsgListItem({ chatSeqIdClient: first }));
  let end = msgListLowerBound(list, new UiMsgListItem({ chatSeqIdClient: last + 1n }));
  while (start > 0 && !isAtServerPlace(at(--start)));
  while (end < list.size && !isAtServerPlace(at(end++)));
  return Array.from({ length: end - start }, (_, offset) => at(start + offset) ?? []).flat();
}

function isOnItsWay(msg: UiMsg): boolean {
  return isMsgLocalOnly(msg) && msg.msgBase?.msgStatus !== MsgStatus.SENT_FAILED;
}

function isAtServerPlace(msg: UiMsg | undefined): boolean {
  return msg?.chatSeqIdClient === serverPlace(msg);
}

function serverPlace(msg: UiMsg | undefined): bigint {
  return msgPlaceOf(msg?.msgBase?.chatSeqId ?? 0n);
}
