import * as dto from "~/dto";
import { isGroupChat } from "~/store/entries/chat_predicates";
import { getChat, getMsg } from "~/store/entries/lookup";
import { isMsgLocalOnly, isMsgRecalled } from "~/store/entries/msg_predicates";
import type { UiMsg, VamuxContext } from "~/store/records";
import { msgTraitsOf } from "./msg_kinds";

export interface ForwardOptions {
  /** They go as one message, which holds them all. */
  readonly isMerge?: boolean;
}

/** What others get of a message. */
export interface ForwardedMsg {
  readonly msgType: dto.MsgType;
  readonly msgContent: dto.MsgContent;
}

export function isMsgForwardable(msg: UiMsg, { isMerge = false }: ForwardOptions = {}): boolean {
  if (isMsgLocalOnly(msg) || isMsgRecalled(msg)) return false;
  const { forwarding } = msgTraitsOf(msg).traits;
  return forwarding === "any" || (isMerge && forwarding === "merged");
}

/** What other chats get when these messages are forwarded; nothing when one of them can't be now. */
export function msgsForwarded(
  state: VamuxContext,
  msgIds: readonly string[],
  options: ForwardOptions = {},
): readonly ForwardedMsg[] | undefined {
  const msgs = msgIds.flatMap((msgId) => getMsg(state, msgId) ?? []);
  if (msgs.length === 0 || msgs.length < msgIds.length) return undefined;
  if (!msgs.every((msg) => isMsgForwardable(msg, options))) return undefined;
  if (options.isMerge) return [mergedMsg(state, msgs)];
  return msgs.sort(msgForwardOrder).flatMap((msg) => msgForwarded(state, msg) ?? []);
}

/** Nothing when it has no content. */
export function msgForwarded(state: VamuxContext, msg: UiMsg): ForwardedMsg | undefined {
  const { msgBase, msgContent } = msgForwardPrepare(state, msg);
  return msgBase && msgContent && { msgType: msgBase.msgType, msgContent };
}

/** The server fills in what they say. */
function mergedMsg(state: VamuxContext, msgs: readonly UiMsg[]): ForwardedMsg {
  const chatId = msgs[0]?.msgBase?.chatId ?? "";
  const value = dto.make(dto.MsgMergeForwardSchema, {
    chatId,
    chatType: isGroupChat(getChat(state, chatId)) ? dto.ChatType.GROUP : dto.ChatType.PRIVATE,
    forwardMsgList: msgs.map(({ msgId }) => ({ msgId })),
  });
  const msgContent = dto.make(dto.MsgContentSchema, { body: { case: "mergeForward", value } });
  return { msgType: dto.MsgType.MERGE_FORWARD, msgContent };
}

/** A message as it is sent on to another chat, where nobody is to be mentioned again. */
export function msgForwardPrepare(state: VamuxContext, msg: UiMsg): UiMsg {
  const { traits, content } = msgTraitsOf(msg);
  const body = traits.forwarded?.(content, msg, state);
  if (!body || !msg.msgBase || !msg.msgContent) return msg;
  return msg.with({
    msgBase: dto.change(msg.msgBase, { msgType: dto.msgTypeOf(body.case) }),
    msgContent: dto.change(msg.msgContent, { body }),
  });
}

/** Messages are forwarded in the order of their chat. */
export function msgForwardOrder(a: UiMsg, b: UiMsg): number {
  return (
    compare(a.chatSeqIdClient, b.chatSeqIdClient) ||
    compare(a.msgBase?.chatSeqId, b.msgBase?.chatSeqId) ||
    compare(a.msgId, b.msgId)
  );
}

function compare<T extends bigint | string>(a: T | undefined, b: T | undefined): number {
  if (a === undefined || b === undefined || a === b) return 0;
  return a < b ? -1 : 1;
}
