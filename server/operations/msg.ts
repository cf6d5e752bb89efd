/*
 * Answers requests about chat messages: fetching, sending, recalling, deleting, pinning, typing
 * signals and paging. Ids are first resolved to messages or memberships, rights are checked next,
 * and only then is a message altered and a notification sent, so a refusal leaves the messages as
 * they were. Message state sits on the shared message objects, while the record of repeated sends
 * sits on the member. Recalls and pins are told to the members of the chat, deletions to the
 * caller alone.
 */
import { grouped } from "~/base/grouped";
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { Refusal } from "../refusal";
import { type Chat, membersOf } from "../world/chat";
import { filledIn } from "../world/filled_in";
import {
  type ChatMsg,
  isMentioned,
  isVisible,
  msgHiddenFrom,
  msgSeenBy,
  textOf,
} from "../world/msg";
import { pull } from "../world/paging";
import { isWritten, pinBy, postMsg } from "../world/posting";
import { checkAllowed, checkMaySend, mayRecall } from "../world/rights";

export const msgOperations = {
  // Ids of unknown messages, and of messages in chats the caller is not in, are left out. The
  // answer can thus be shorter than the request and must be matched by id, not by position.
  msgGet: ({ world, me }, { msgIdList }) => ({
    msgList: msgIdList.flatMap((id) => {
      const msg = world.msgs.get(id);
      const membership = msg && me.chats.get(msg.chat.id);
      if (!membership) return [];
      return isVisible(msg, membership) ? msgSeenBy(msg, me) : msgHiddenFrom(msg, me);
    }),
  }),

  msgSend({ world, me }, { chatId, msgIdClient, msgType, msgContent, replyMsgId, isPin }) {
    const membership = world.membership(me, chatId);
    // The client repeats a send whose answer got lost.
    const known = me.sent.get(msgIdClient);
    // This comes before the checks on rights, so a repeat gets its first id even if the caller may
    // no longer send. The ids are kept per member, not per chat, so a client must not use one
    // again in another chat.
    if (known) return { msgId: known, msgIdClient };

    if (!isWritten(msgType)) throw new Refusal("不能发送此类消息");
    checkMaySend(membership, msgType, world.nowMs());
    if (isPin) checkAllowed(membership, "groupAllowPin");
    if (isMentioned(textOf(msgContent), "all")) checkAllowed(membership, "groupAllowMentionAll");
    const body = filledIn(world, me, msgContent.body);
    const draft = { body, msgIdClient, replyMsgId, isPin };
    const { id } = postMsg(world, membership.chat, me, draft);
    // Without a client id nothing is stored, as later sends that lack one would otherwise pass for
    // repeats of this one.
    if (msgIdClient) me.sent.set(msgIdClient, id);
    return { msgId: id, msgIdClient };
  },

  msgRecall({ world, me }, { msgIdList }) {
    // Two passes: the first resolves and checks each message, the second changes them. One message
    // that may not be recalled fails the whole request before any is touched.
    const msgs = msgIdList.map((id) => world.msgFor(me, id));
    for (const { chat, sender } of msgs) {
      if (!mayRecall(world.membership(me, chat.id), sender.id)) throw new Refusal("不能撤回该消息");
    }
    for (const msg of msgs) {
      const msgStatus = dto.MsgStatus.RECALLED;
      // Each message gets a new version of its own, even within one request.
      msg.base = dto.change(msg.base, { msgBaseVersion: world.newVersion(), msgStatus });
    }
    // A notification names a single chat, so the messages are split by chat. The sender named in
    // it is whoever recalls, who need not be the author.
    for (const [chat, msgIds] of idsByChat(msgs)) {
      const value = { msgIdList: msgIds };
      const about = { chatId: chat.id, senderId: me.id };
      world.notify(membersOf(chat), { case: "updateRecall", value }, about);
    }
    return {};
  },

  /** For the caller only: the others go on seeing the messages. */
  msgDelete({ world, me }, { msgIdList }) {
    // Unlike the recall, this skips ids for which no message is found and goes on with the rest.
    const msgs = msgIdList.flatMap((id) => world.findMsgFor(me, id) ?? []);
    for (const msg of msgs) {
      msg.deletedBy ??= new Set();
      msg.deletedBy.add(me.id);
    }
    for (const [chat, msgIds] of idsByChat(msgs)) {
      const value = { msgIdList: msgIds };
      const about = { chatId: chat.id, senderId: me.id };
      world.notify([me], { case: "updateDelete", value }, about);
    }
    return {};
  },

  // Pinning and unpinning need the same right and send the same update; isUnpin is merely turned
  // round for pinBy.
  msgPin({ world, me }, { msgId, isUnpin }) {
    const msg = world.msgFor(me, msgId);
    checkAllowed(world.membership(me, msg.chat.id), "groupAllowPin");
    msg.pin = pinBy(world, me, !isUnpin);
    const value = { itemList: [{ msgId, msgPropPin: msg.pin }] };
    const about = { chatId: msg.chat.id, senderId: me.id };
    world.notify(membersOf(msg.chat), { case: "updatePropPin", value }, about);
    return {};
  },

  msgTypingSend({ world, me }, { chatId, isTyping }) {
    const { chat } = world.membership(me, chatId);
    const now = world.nowMs();
    // Stopping sends an empty span. With now at 1000, typing gives 1000 to 6000 and stopping gives
    // 1000 to 1000.
    const value = { beginAt: now, endAt: isTyping ? now + typingMs : now };
    const others = membersOf(chat).filter((member) => member !== me);
    world.notifyOnline(others, { case: "userTyping", value }, { chatId, senderId: me.id });
    return {};
  },

  msgPullByChat({ world, me }, { chatId, chatSeqIdBegin, limit, direction, inboxTag }) {
    const membership = world.membership(me, chatId);
    // Undefined for ALL and for a tag without an entry, and then messages are not filtered by
    // type. Messages the caller may not see are dropped here, where msgGet returns them in their
    // hidden form.
    const wanted = chatInboxes[inboxTag];
    const { items, hasMore, nextBegin } = pull(
      membership.chat.msgs,
      { begin: chatSeqIdBegin, limit, direction },
      (msg) => (!wanted || msg.base.msgType === wanted) && isVisible(msg, membership),
    );
    const msgList = items.map((msg) => msgSeenBy(msg, me));
    // The size counts this page, not the whole chat.
    return { msgList, size: BigInt(msgList.length), hasMore, chatSeqIdNextBegin: nextBegin };
  },

  msgPullByUser({ me }, { userSeqIdBegin, limit, direction, inboxTag }) {
    const onlyCalls = inboxTag === dto.UserInboxTag.RTC;
    // This relies on the order of the enum: each type numbered from RTC_ROOM_CARD upwards counts
    // as a call, so a new type with a higher number would turn up here as well.
    const { items, hasMore, nextBegin } = pull(
      me.inbox,
      { begin: userSeqIdBegin, limit, direction },
      ({ msgBase }) => !onlyCalls || msgBase.msgType >= dto.MsgType.RTC_ROOM_CARD,
    );
    return { msgList: items, size: BigInt(items.length), hasMore, userSeqIdNextBegin: nextBegin };
  },
} satisfies Operations;

/** How long others see that someone types, unless he goes on. */
const typingMs = 5000n;

const chatInboxes = {
  [dto.ChatInboxTag.ALL]: undefined,
  [dto.ChatInboxTag.GROUP_ANNOUNCEMENT]: dto.MsgType.GROUP_ANNOUNCEMENT,
  [dto.ChatInboxTag.GROUP_JOIN]: dto.MsgType.GROUP_MEMBER_JOIN_REQUEST,
};

function idsByChat(msgs: readonly ChatMsg[]): Map<Chat, string[]> {
  return grouped(msgs.map(({ id, chat }) => [chat, id]));
}
