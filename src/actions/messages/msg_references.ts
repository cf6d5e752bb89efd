/** The records that messages refer to, and that are drawn with them: names, pictures, quotes, cards. */
import { mostNamed } from "~/base/token";
import type * as dto from "~/dto";
import { msgTraitsOf } from "~/store/messages/msg_kinds";

/** Those whom a notice names, after who did it and who owns the group now. */
const mostInNotice = 2 + mostNamed;

/** Ids, each only once. Empty ones do no harm. */
export class MsgReferences {
  readonly chatIds = new Set<string>();
  /** Users with the chats in which they are seen. */
  readonly chatIdsByUser = new Map<string, Set<string>>();
  readonly quotedMsgIds = new Set<string>();
  readonly departmentIds = new Set<string>();
  readonly stickerIds = new Set<string>();
  readonly rtcRoomIds = new Set<string>();

  constructor(msgs: readonly dto.Msg[]) {
    for (const msg of msgs) this.add(msg);
  }

  private add(msg: dto.Msg): void {
    const { chatId, senderId } = msg.msgBase;
    const { traits, content } = msgTraitsOf(msg);
    const found = traits.references?.(content) ?? {};
    const reactions = msg.msgPropReaction.reactionList;

    addAll(this.chatIds, [chatId, ...(found.chatIds ?? [])]);
    const userIds = traits.isNotice ? found.userIds?.slice(0, mostInNotice) : found.userIds;
    this.addUsers(chatId, [senderId, ...(userIds ?? [])]);
    this.addUsers(
      chatId,
      reactions.flatMap(({ userIdList }) => userIdList),
    );
    this.quotedMsgIds.add(msg.msgPropReply.replyMsgId);
    addAll(this.departmentIds, found.departmentIds);
    addAll(this.stickerIds, found.stickerIds);
    addAll(this.rtcRoomIds, found.rtcRoomIds);
    for (const inside of found.msgs ?? []) this.add(inside);
  }

  private addUsers(chatId: string, userIds: readonly string[]): void {
    for (const userId of userIds) {
      const chatIds = this.chatIdsByUser.get(userId);
      if (chatIds) chatIds.add(chatId);
      else if (userId) this.chatIdsByUser.set(userId, new Set([chatId]));
    }
  }
}

function addAll(set: Set<string>, ids: readonly string[] = []): void {
  for (const id of ids) set.add(id);
}
