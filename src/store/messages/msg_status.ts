/** What becomes of a message: being sent, failed, sent again, deleted. */
import type { List } from "immutable";
import * as dto from "~/dto";
import { chatListTabsUpdateChat } from "~/store/chat_list/chat_list_tabs";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { getChat, getMsg } from "~/store/entries/lookup";
import { msgUpsert, msgUpsertMany } from "~/store/entries/msg_upsert";
import { UiMsgListItem, type VamuxContext } from "~/store/records";
import {
  chatMsgListInsert,
  chatMsgListRemove,
  chatSetMsgListViewport,
  isMsgListed,
  msgListIndexOf,
} from "./msg_list";
import { atChatEnd } from "./msg_pending";
import { msgRunReach } from "./msg_runs";
import { msgSelectionFollow } from "./msg_selection";
import { chatMsgListViewportTrim } from "./msg_window";

const { MsgStatus } = dto;
const overwrite = { overwrite: true };

/** For a message without an answer yet. One that has failed meanwhile stays failed. */
export function msgMarkSending(state: VamuxContext, msgId: string): VamuxContext {
  const isFailed = getMsg(state, msgId)?.msgBase?.msgStatus === MsgStatus.SENT_FAILED;
  return isFailed ? state : msgStatusSet(state, msgId, MsgStatus.SENDING);
}

export function msgMarkSentFailed(state: VamuxContext, msgId: string): VamuxContext {
  return msgStatusSet(state, msgId, MsgStatus.SENT_FAILED);
}

/** What comes late must not bring a deleted message back. */
function msgStatusSet(state: VamuxContext, msgId: string, msgStatus: dto.MsgStatus): VamuxContext {
  const msgBase = getMsg(state, msgId)?.msgBase;
  if (!msgBase || msgBase.msgStatus === MsgStatus.DELETED) return state;
  return msgUpsert(state, msgId, { msgBase: dto.change(msgBase, { msgStatus }) }, overwrite);
}

/** Moves a failed message to the end of its chat, to be sent again, and shows that end. */
export function msgResendRestamp(state: VamuxContext, msgId: string): VamuxContext {
  const msg = getMsg(state, msgId);
  if (msg?.msgBase?.msgStatus !== MsgStatus.SENT_FAILED) return state;

  const { chatId } = msg.msgBase;
  const { chatSeqIdClient, ...fields } = atChatEnd(state, chatId, msg.uploadList);
  const patch = { msgBase: dto.change(msg.msgBase, fields), chatSeqIdClient };
  let next = chatMsgListRemove(state, chatId, UiMsgListItem.fromUiMsg(msg));
  next = msgUpsert(next, msgId, patch, overwrite);
  next = chatMsgListInsert(next, chatId, [msgId]);
  return chatListTabsUpdateChat(chatMsgListViewportTrim(next, chatId), chatId);
}

/** Recalled messages stay where they stood; who sent one can still edit its text again. */
export function msgsRecall(state: VamuxContext, msgIds: readonly string[]): VamuxContext {
  const patches = msgIds.flatMap((msgId) => {
    const msgBase = getMsg(state, msgId)?.msgBase;
    if (!msgBase || msgBase.msgStatus === MsgStatus.DELETED) return [];
    return [[msgId, { msgBase: dto.change(msgBase, { msgStatus: MsgStatus.RECALLED }) }] as const];
  });
  return msgUpsertMany(state, patches, overwrite);
}

/** Empties deleted messages and takes them off the screen. */
export function msgsApplyDelete(
  state: VamuxContext,
  chatId: string,
  msgIds: readonly string[],
): VamuxContext {
  const patches = msgIds.map((msgId) => {
    const msgBase = getMsg(state, msgId)?.msgBase;
    const fields = { msgStatus: MsgStatus.DELETED, msgType: dto.MsgType.UNKNOWN_MSG };
    return [
      msgId,
      { msgBase: msgBase && dto.change(msgBase, fields), msgContent: undefined },
    ] as const;
  });
  let next = msgUpsertMany(state, patches, overwrite);
  next = msgSelectionFollow(next, new Map(msgIds.map((msgId) => [msgId, undefined])));

  const before = getChat(state, chatId);
  if (!before?.msgList) return next;
  const msgList = listedOf(next, before.msgList);
  if (msgList.size < before.msgList.size) next = chatUpsert(next, chatId, { msgList });
  return chatListTabsUpdateChat(pageRefill(next, chatId), chatId);
}

/** Where messages of the open page are gone, those that follow move up, unless some are missing there. */
function pageRefill(state: VamuxContext, chatId: string): VamuxContext {
  const chat = getChat(state, chatId);
  if (!chat?.msgList || !chat.msgListViewport) return state;
  const left = listedOf(state, chat.msgListViewport);
  const start = msgListIndexOf(chat.msgList, left.first());
  if (start === undefined) return chatMsgListViewportTrim(state, chatId);
  const goneCount = chat.msgListViewport.size - left.size;
  const last = msgRunReach(state, chat, start + left.size - 1, goneCount);
  return chatSetMsgListViewport(state, chatId, chat.msgList.slice(start, last + 1));
}

function listedOf(state: VamuxContext, items: List<UiMsgListItem>): List<UiMsgListItem> {
  return items.filter(({ msgId }) => isMsgListed(state, getMsg(state, msgId)));
}
