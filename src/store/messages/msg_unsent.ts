/** My messages that the server hasn't confirmed: how they stand in their chats, also after a restart. */
import * as dto from "~/dto";
import { chatListTabsUpdateChat } from "~/store/chat_list/chat_list_tabs";
import { getChat, getMsg } from "~/store/entries/lookup";
import { isMsgLocalOnly } from "~/store/entries/msg_predicates";
import { msgPlaceOf, msgUpsert } from "~/store/entries/msg_upsert";
import { UiMsg, UiMsgListItem, type UiMsgUpload, type VamuxContext } from "~/store/records";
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

export interface UnsentMsg {
  readonly msg: dto.Msg;
  /** Nothing when all of its files are on the server. */
  readonly uploadList?: readonly UiMsgUpload[];
}

/** What the next start is to show, in order. Each message has the sequence id of the one that it follows. */
export function unsentMsgs(state: VamuxContext): UnsentMsg[] {
  const msgs = state.msg.unsentIds.flatMap((msgId) => getMsg(state, msgId) ?? []);
  return msgs
    .sort((a, b) => ((a.chatSeqIdClient ?? 0n) < (b.chatSeqIdClient ?? 0n) ? -1 : 1))
    .flatMap((msg) => {
      const copy = failedCopy(state, msg);
      const needsFiles = msg.uploadList?.some(({ isUp }) => !isUp);
      return copy ? { msg: copy, uploadList: needsFiles ? msg.uploadList : undefined } : [];
    });
}

/** Another one whenever `unsentMsgs` may be. Files on their way change the state all the time, but not this. */
export function unsentVersion(state: VamuxContext) {
  return state.msg.unsentIds.map((msgId) => {
    const { msgBase, msgContent, chatSeqIdClient, uploadList } = getMsg(state, msgId) ?? {};
    const listSize = getChat(state, msgBase?.chatId)?.msgList?.size;
    const areUp = uploadList?.every(({ isUp }) => isUp);
    return [msgBase, msgContent, chatSeqIdClient, areUp, listSize];
  });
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
export function unsentMsgsRestore(state: VamuxContext, unsent: readonly UnsentMsg[]): VamuxContext {
  if (unsent.length === 0) return state;
  const known = new Set(state.msg.byId.valueSeq().map(({ msgBase }) => msgBase?.msgIdClient));
  return unsent
    .filter(({ msg }) => !known.has(msg.msgId))
    .reduce((next, { msg, uploadList }, index) => {
      const chatSeqIdClient = msgPlaceOf(msg.msgBase.chatSeqId) + BigInt(index + 1);
      return unsentMsgAdd(next, UiMsg.fromMsg(msg).with({ chatSeqIdClient, uploadList }));
    }, state);
}
