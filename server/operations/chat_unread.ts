import type { Operations } from "../operation";
import { type Membership, totalUnreadOf, unreadOf } from "../world/chat";
import { isMentioned, textOf } from "../world/msg";
import type { World } from "../world/world";

export const chatUnreadOperations = {
  chatTotalUnreadGet: ({ me }) => ({ chatTotalUnread: totalUnreadOf(me) }),

  /** Takes over what the client counted. */
  chatUnreadUpdate({ world, me }, { chatId, chatUnread, operationUniqueId }) {
    const membership = world.membership(me, chatId);
    const { chatReadSeqId, chatUnreadCount, chatUnreadMentionCount } = chatUnread;
    const { msgs } = membership.chat;
    if (Number(chatReadSeqId) < membership.readSeqId) return {}; // overtaken by another device
    const inChat = (count: bigint) => Math.min(Number(count), msgs.length);
    membership.readSeqId = inChat(chatReadSeqId);
    // A message may have come in while the client's count was on its way.
    const behind = msgs
      .slice(membership.readSeqId)
      .filter(({ base, sender }) => base.isCountUnread && sender !== me);
    const mentions = behind.filter(({ content }) => isMentioned(textOf(content), me.id));
    membership.unreadCount = Math.max(inChat(chatUnreadCount), behind.length);
    membership.mentionCount = Math.max(inChat(chatUnreadMentionCount), mentions.length);
    tell(world, membership, operationUniqueId);
    return {};
  },

  chatUnreadMark({ world, me }, { chatId, markUnread, operationUniqueId }) {
    const membership = world.membership(me, chatId);
    membership.unreadCount = markUnread ? Math.max(1, membership.unreadCount) : 0;
    if (!markUnread) {
      membership.mentionCount = 0;
      membership.readSeqId = membership.chat.msgs.length;
    }
    tell(world, membership, operationUniqueId);
    return {};
  },
} satisfies Operations;

/** Also the device that did it, which knows its own news by the id of the operation. */
function tell(world: World, membership: Membership, operationUniqueId: string): void {
  const { chat, member } = membership;
  const value = {
    chatId: chat.id,
    chatUnread: unreadOf(membership),
    chatTotalUnread: totalUnreadOf(member),
    operationUniqueId,
  };
  world.notify([member], { case: "chatUnreadUpdateNotify", value }, { chatId: chat.id });
}
