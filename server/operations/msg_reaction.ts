/*
 * Keeps on each message which users chose which emoji, and tells the members of the chat when that
 * changes. An emoji has an entry only while somebody uses it, so the last removal takes the entry
 * away.
 */
import type { Operations } from "../operation";
import { membersOf } from "../world/chat";
import { reactionsSeenBy } from "../world/msg";

export const msgReactionOperations = {
  msgReaction({ world, me }, { msgId, emojiId, isRemove }) {
    const msg = world.msgFor(me, msgId);
    msg.reactions ??= { version: 0n, userIdsByEmoji: new Map() };
    const { userIdsByEmoji } = msg.reactions;
    const userIds = userIdsByEmoji.get(emojiId) ?? new Set();
    // Goes on only if something changes: adding needs the user absent (false and false), removing
    // needs him present (true and true). A repeat ends here, without a new version or a
    // notification.
    if (userIds.has(me.id) !== isRemove) return {};

    if (isRemove) userIds.delete(me.id);
    else userIds.add(me.id);
    // A set made for the first use of an emoji is not in the map until this line.
    if (userIds.size) userIdsByEmoji.set(emojiId, userIds);
    else userIdsByEmoji.delete(emojiId);
    msg.reactions.version = world.newVersion();
    // One notification per member, because the reactions are worked out for the one who sees them.
    for (const member of membersOf(msg.chat)) {
      const value = { itemList: [{ msgId, msgPropReaction: reactionsSeenBy(msg, member) }] };
      const about = { chatId: msg.chat.id, senderId: me.id };
      world.notify([member], { case: "updatePropReaction", value }, about);
    }
    return {};
  },

  msgReactionUserGet({ world, me }, { msgId, emojiId, userIdList }) {
    const msg = world.msgFor(me, msgId);
    const reacted = [...(msg.reactions?.userIdsByEmoji.get(emojiId) ?? [])];
    return {
      reactionUserIdList: reacted.filter((id) => !userIdList.length || userIdList.includes(id)),
      msgPropReaction: reactionsSeenBy(msg, me),
    };
  },
} satisfies Operations;
