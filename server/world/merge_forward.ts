/*
 * Builds one message out of several that a member forwards by their ids. Each id is looked up as
 * that member may see it, copied with its sender's name and with the message it answers, and
 * forwards nested too deeply lose their content. An earlier forward can be sent on whole instead,
 * and when nothing readable is left the request is refused.
 */
import * as dto from "~/dto";
import { Refusal } from "../refusal";
import { isPrivate, membersOf } from "./chat";
import type { Member } from "./member";
import { type ChatMsg, isRecalled, type MsgBody } from "./msg";
import type { World } from "./world";

type ForwardMsg = dto.MsgMergeForward_ForwardMsg;

/** So many times what was forwarded may be forwarded again, until it is hidden. */
const maxDepth = 3;

/**
 * Several messages as one. Members send only their ids, so that nobody can put words into another's mouth.
 * Of those that the member can't see and of recalled ones nothing comes along.
 */
export function mergedForward(
  world: World,
  me: Member,
  { formerForwardMsgId, forwardMsgList }: dto.MsgMergeForward,
): MsgBody {
  const former = formerForwardMsgId && readableMsg(world, me, formerForwardMsgId)?.content.body;
  if (former && former.case === "mergeForward") return former;

  // A former forward that was named but can't be used doesn't fall back on the list: no ids
  // remain, and the refusal below follows.
  const msgIds = formerForwardMsgId ? [] : forwardMsgList.map(({ msgId }) => msgId);
  const msgs = msgIds.flatMap((msgId) => readableMsg(world, me, msgId) ?? []);
  // The first readable message decides which chat the forward is said to come from.
  const chat = msgs[0]?.chat;
  if (!chat) throw new Refusal("没有可以转发的消息");
  return {
    case: "mergeForward",
    value: {
      chatId: chat.id,
      chatType: chat.base.chatType,
      forwardMsgList: msgs.map((msg) => {
        // Looked up without the test for recalled messages that readableMsg makes; forwarded
        // leaves out the content of a recalled one.
        const answered = msg.reply && world.findMsgFor(me, msg.reply.replyMsgId);
        return dto.change(forwarded(msg), { msgReply: answered && forwarded(answered) });
      }),
      titleNameList: isPrivate(chat) ? membersOf(chat).map(({ base }) => base.userName) : [],
    },
  };
}

function readableMsg(world: World, me: Member, msgId: string): ChatMsg | undefined {
  const msg = world.findMsgFor(me, msgId);
  return msg && !isRecalled(msg) ? msg : undefined;
}

function forwarded(msg: ChatMsg): ForwardMsg {
  const item = dto.make(dto.MsgMergeForward_ForwardMsgSchema, {
    msgId: msg.id,
    msgBase: msg.base,
    msgContent: isRecalled(msg) ? undefined : msg.content,
    senderName: msg.sender.base.userName,
  });
  return withoutDepths(item, 1);
}

/**
 * Depth counts from 1 at the forwarded message itself. Forwards at depths 1 and 2 keep their
 * lists; one at depth 3 loses its content and is marked isTooDeep. Other kinds end the descent at
 * once.
 */
function withoutDepths(item: ForwardMsg, depth: number): ForwardMsg {
  const { body } = item.msgContent;
  if (body.case !== "mergeForward") return item;
  if (depth >= maxDepth) return dto.change(item, { msgContent: undefined, isTooDeep: true });
  const forwardMsgList = body.value.forwardMsgList.map((inner) => withoutDepths(inner, depth + 1));
  const value = dto.change(body.value, { forwardMsgList });
  const msgContent = dto.change(item.msgContent, { body: { case: "mergeForward", value } });
  return dto.change(item, { msgContent });
}
