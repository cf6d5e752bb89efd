import * as dto from "~/dto";
import type { UiMsg, VamuxContext } from "~/store/records";
import { msgTraitsOf } from "./msg_kinds";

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
