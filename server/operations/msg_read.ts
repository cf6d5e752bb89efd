/*
 * Records who has read which message and answers who has and who has not. Reading marks the
 * messages first, then tells the reader, then each sender about his own messages, with a further
 * notification for those that mention the reader. The marks sit on the message and are shared by
 * both handlers.
 */
import type { Operations } from "../operation";
import type { Member } from "../world/member";
import { type ChatMsg, isMentioned, readsSeenBy, textOf } from "../world/msg";
import type { World } from "../world/world";

export const msgReadOperations = {
  msgRead({ world, me }, { msgIdList }) {
    // The caller's own messages and those he has read before drop out, so repeating a request
    // raises no version and tells nobody.
    const read = msgIdList
      .flatMap((id) => world.findMsgFor(me, id) ?? [])
      .filter(({ sender, reads }) => sender !== me && !reads?.userIds.has(me.id));
    for (const msg of read) {
      msg.reads ??= { version: 0n, userIds: new Set() };
      msg.reads.userIds.add(me.id);
      msg.reads.version = world.newVersion();
    }
    // Told only after the loop, so that the update is built from marks that are already complete.
    tell(world, me, me, read);
    // The Set names each sender once, and he hears only of his own messages.
    for (const sender of new Set(read.map((msg) => msg.sender))) {
      const own = read.filter((msg) => msg.sender === sender);
      tell(world, sender, me, own);
      const mentions = own.filter(({ content }) => isMentioned(textOf(content), me.id));
      if (!mentions.length) continue;
      const value = { msgIdList: mentions.map(({ id }) => id) };
      const about = { chatId: mentions[0]?.chat.id, senderId: me.id };
      world.notify([sender], { case: "userMsgRead", value }, about);
    }
    return {};
  },

  /** Of the given users, or of all members but the sender. */
  msgReadUserGet({ world, me }, { msgId, userIdList }) {
    const msg = world.msgFor(me, msgId);
    const asked = userIdList.length ? userIdList : [...msg.chat.members.keys()];
    // The sender and those who are not in the chat are dropped, so an id asked for may be in
    // neither list of the answer.
    const others = asked.filter((id) => id !== msg.sender.id && msg.chat.members.has(id));
    const hasRead = (id: string) => msg.reads?.userIds.has(id) ?? false;
    return {
      readUserIdList: others.filter(hasRead),
      unreadUserIdList: others.filter((id) => !hasRead(id)),
      msgPropRead: readsSeenBy(msg, me),
    };
  },
} satisfies Operations;

/**
 * The notification names one chat, taken from the first message, so the messages passed in should
 * share a chat. An empty list sends nothing.
 */
function tell(world: World, member: Member, reader: Member, msgs: readonly ChatMsg[]): void {
  if (!msgs.length) return;
  const itemList = msgs.map((msg) => ({ msgId: msg.id, msgPropRead: readsSeenBy(msg, member) }));
  const about = { chatId: msgs[0]?.chat.id, senderId: reader.id };
  world.notify([member], { case: "updatePropRead", value: { itemList } }, about);
}
