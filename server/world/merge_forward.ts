import * as dto from "~/dto";
import { isPrivate, membersOf } from "./chat";
import type { Member } from "./member";
import type { ChatMsg, MsgBody } from "./msg";
import type { World } from "./world";

const maxDepth = 3;

/**
 * Members forward several messages as one by their ids; what they say is filled in here, so that nobody
 * can put words into another's mouth. Of messages that the member can't see nothing comes along.
 */
export function filledIn(world: World, me: Member, body: dto.MsgContent["body"]): MsgBody {
  if (body.case !== "mergeForward") return body;
  const { formerForwardMsgId, forwardMsgList } = body.value;
  const former = formerForwardMsgId && world.msgFor(me, formerForwardMsgId).content.body;
  if (former && former.case === "mergeForward") return former;

  const msgs = forwardMsgList.flatMap(({ msgId }) => world.findMsgFor(me, msgId) ?? []);
  const chat = msgs[0]?.chat;
  return {
    case: "mergeForward",
    value: {
      chatId: chat?.id,
      chatType: chat?.base.chatType,
      forwardMsgList: msgs.map((msg) => forwarded(world, me, msg, 1)),
      titleNameList:
        chat && isPrivate(chat) ? membersOf(chat).map(({ base }) => base.userName) : [],
    },
  };
}

function forwarded(
  world: World,
  me: Member,
  msg: ChatMsg,
  depth: number,
): dto.MsgMergeForward_ForwardMsg {
  const answered = msg.reply && world.findMsgFor(me, msg.reply.replyMsgId);
  const isTooDeep = depth >= maxDepth;
  return dto.make(dto.MsgMergeForward_ForwardMsgSchema, {
    msgId: msg.id,
    msgBase: msg.base,
    msgContent: msg.content,
    msgReply: answered && !isTooDeep ? forwarded(world, me, answered, depth + 1) : undefined,
    senderName: msg.sender.base.userName,
    isTooDeep: Boolean(answered) && isTooDeep,
  });
}
