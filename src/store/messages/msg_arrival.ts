/** Messages come into the state as the server has them, by whatever road. */
import { grouped } from "~/base/grouped";
import * as dto from "~/dto";
import { chatUpsert, chatUpsertMany } from "~/store/entries/chat_upsert";
import { getChat } from "~/store/entries/lookup";
import { isMsgDeleted } from "~/store/entries/msg_predicates";
import { msgUpsertMany } from "~/store/entries/msg_upsert";
import { type UiMsg, UiMsgListItem, type VamuxContext } from "~/store/records";
import { UiMsgPatch } from "~/store/records/patch";
import { chatMsgListInsertMany, chatMsgListRemove } from "./msg_list";
import { msgOrderMend } from "./msg_order";
import { pendingMsgOf } from "./msg_pending";
import { msgRunAdd } from "./msg_runs";
import { msgSelectionFollow } from "./msg_selection";
import { msgListViewportsFollow } from "./msg_window";

/**
 * Stores messages and puts them into the lists of their chats. One that I have sent from here takes the
 * place of the copy that showed until now; one that I have deleted before it was sent stays away.
 */
export function msgsApply(state: VamuxContext, msgs: readonly dto.Msg[]): VamuxContext {
  const pending: UiMsg[] = [];
  const newIds = new Map<string, string>();
  const patches: [string, UiMsgPatch][] = [];
  const places: [chatId: string, msgId: string][] = [];
  for (const msg of msgs) {
    const sent = pendingMsgOf(state, msg.msgBase);
    if (isMsgDeleted(sent)) continue;
    if (sent) {
      pending.push(sent);
      newIds.set(sent.msgId, msg.msgId);
    }
    const { chatSeqIdClient, uploadList } = sent ?? {};
    const patch = UiMsgPatch.fromMsg(msg);
    patches.push([msg.msgId, sent ? { ...patch, chatSeqIdClient, uploadList } : patch]);
    const { chatId } = msg.msgBase;
    if (chatId) places.push([chatId, msg.msgId]);
  }

  const idsByChat = grouped(places);
  let next = emptyListsForget(state, idsByChat.keys());
  next = msgSelectionFollow(pendingMsgsRemove(next, pending), newIds);
  next = msgUpsertMany(next, patches, { createIfMissing: true });
  next = chatMsgListInsertMany(next, idsByChat);
  for (const [chatId, msgIds] of idsByChat) next = msgOrderMend(next, chatId, msgIds);
  return msgListViewportsFollow(next, state, idsByChat.keys());
}

export function pendingMsgsRemove(state: VamuxContext, msgs: readonly UiMsg[]): VamuxContext {
  if (msgs.length === 0) return state;
  const msgIds = msgs.map(({ msgId }) => msgId);
  const byId = state.msg.byId.deleteAll(msgIds);
  const unsentIds = state.msg.unsentIds.filter((msgId) => !msgIds.includes(msgId));
  const next = state.with({ msg: state.msg.with({ byId, unsentIds }) });
  return msgs.reduce(
    (left, msg) => chatMsgListRemove(left, msg.msgBase?.chatId ?? "", UiMsgListItem.fromUiMsg(msg)),
    next,
  );
}

/** A list that was dropped, as when I left the group, begins anew. */
function emptyListsForget(state: VamuxContext, chatIds: Iterable<string>): VamuxContext {
  const empty = [...chatIds].filter((chatId) => !getChat(state, chatId)?.msgList?.size);
  return chatUpsertMany(
    state,
    empty.map((chatId) => [chatId, { msgRuns: [], pushedSeqId: 0n }]),
  );
}

export interface MsgPage {
  readonly direction: dto.PullDirection;
  /** The sequence id next to which it begins, or 0 for the end of the chat. */
  readonly chatSeqIdBegin: bigint;
  readonly msgList: readonly dto.Msg[];
  readonly hasMore: boolean;
}

/** Takes in a part of a chat in which the server has left nothing out. */
export function msgPageApply(state: VamuxContext, chatId: string, page: MsgPage): VamuxContext {
  const { direction, chatSeqIdBegin, msgList, hasMore } = page;
  const seqIds = msgList.map(({ msgBase }) => msgBase.chatSeqId);
  if (chatSeqIdBegin > 0n) seqIds.push(chatSeqIdBegin);
  const reachesOldest = direction !== dto.PullDirection.NEWER && !hasMore;
  if (reachesOldest) seqIds.push(0n);

  const next = msgRunAdd(msgsApply(state, msgList), chatId, seqIds);
  if (!reachesOldest) return next;
  const oldestMsgId = getChat(next, chatId)?.msgList?.first()?.msgId;
  return chatUpsert(next, chatId, { oldestMsgId });
}
