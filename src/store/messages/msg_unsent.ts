/** My messages that the server hasn't confirmed: how they stand in their chats, also after a restart. */
import * as dto from "~/dto";
import { chatListTabsUpdateChat } from "~/store/chat_list/chat_list_tabs";
import { getChat, getMsg } from "~/store/entries/lookup";
import { isMsgLocalOnly } from "~/store/entries/msg_predicates";
import { msgPlaceOf, msgUpsert } from "~/store/entries/msg_upsert";
import { UiMsg, UiMsgListItem, type VamuxContext } from "~/store/records";
import { chatMsgListInsert, msgListIndexOf } from "./msg_list";
import { msgListViewportsFollow } from "./msg_window";

export function unsentMsgAdd(state: VamuxContext, msg: UiMsg): VamuxContext {
  const { chatId = "" } = msg.msgBase ?? {};
  const stored = msgUpsert(state, msg.msgId, msg, { createIfMissing: true });
  const unsentIds = [...state.msg.unsentIds, msg.msgId];
  const noted = stored.with({ msg: stored.msg.with({ unsentIds }) });
  const listed = chatMsgListInsert(noted, chatId, [msg.msgId]);
  return chatListTabsUpdateChat(msgListViewportsFollow(listed, state, [chatId]), chatId);
}

/**
 * What the next start is to show, in order. Each message has the sequence id of the one that it follows.
 * Files don't outlive the app, so neither do messages that wait for theirs.
 */
export function unsentMsgs(state: VamuxContext): dto.Msg[] {
  const msgs = state.msg.unsentIds.flatMap((msgId) => getMsg(state, msgId) ?? []);
  return msgs
    .filter(({ uploadList }) => !uploadList?.length)
    .sort((a, b) => ((a.chatSeqIdClient ?? 0n) < (b.chatSeqIdClient ?? 0n) ? -1 : 1))
    .flatMap((msg) => failedCopy(state, msg) ?? []);
}

/** Nothing when it has left its chat. */
function failedCopy(state: VamuxContext, msg: UiMsg): dto.Msg | undefined {
  const list = getChat(state, msg.msgBase?.chatId)?.msgList;
  const index = msgListIndexOf(list, UiMsgListItem.fromUiMsg(msg));
  if (!msg.msgBase || index === undefined) return undefined;

  // Others of mine that stood before it may have reached the server since it was written.
  const before = list?.take(index).findLast(({ msgId }) => !isMsgLocalOnly(getMsg(state, msgId)));
  const seqIdBefore = getMsg(state, before?.msgId)?.msgBase?.chatSeqId ?? 0n;
  const { chatSeqId } = msg.msgBase;
  const msgBase = dto.change(msg.msgBase, {
    msgStatus: dto.MsgStatus.SENT_FAILED,
    chatSeqId: seqIdBefore > chatSeqId ? seqIdBefore : chatSeqId,
  });
  return msg.with({ msgBase }).toMsg();
}

/** Puts them back, but for those that have turned out to be on the server. */
export function unsentMsgsRestore(state: VamuxContext, msgs: readonly dto.Msg[]): VamuxContext {
  if (msgs.length === 0) return state;
  const known = new Set(state.msg.byId.valueSeq().map(({ msgBase }) => msgBase?.msgIdClient));
  return msgs
    .filter(({ msgId }) => !known.has(msgId))
    .reduce((next, msg, index) => {
      const chatSeqIdClient = msgPlaceOf(msg.msgBase.chatSeqId) + BigInt(index + 1);
      return unsentMsgAdd(next, UiMsg.fromMsg(msg).with({ chatSeqIdClient }));
    }, state);
}
