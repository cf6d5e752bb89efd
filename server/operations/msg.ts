import * as dto from "../../src/dto";
import type { Operations } from "../operation";
import { postMsg } from "../world/messages";
import { pageOf } from "../world/paging";

export const msgOperations = {
  msgSend({ me, world }, { chatId, msgIdClient, msgContent, replyMsgId }) {
    const { chat } = world.membership(me, chatId);
    // The client repeats a send whose answer got lost.
    const known = chat.msgs.findLast(
      ({ base }) => base.senderId === me.id && msgIdClient && base.msgIdClient === msgIdClient,
    );
    const { id } =
      known ?? postMsg(world, chat, me, { content: msgContent, msgIdClient, replyMsgId });
    return { msgId: id, msgIdClient };
  },

  msgPullByUser({ me }, { userSeqIdBegin, limit, direction }) {
    const { items, hasMore, nextBegin } = pageOf(me.inbox, {
      begin: Number(userSeqIdBegin),
      limit: Number(limit),
      direction,
    });
    // Oldest first when catching up; else the newest comes first.
    const msgList = direction === dto.PullDirection.NEWER ? items : items.toReversed();
    return {
      msgList,
      size: BigInt(msgList.length),
      hasMore,
      userSeqIdNextBegin: BigInt(nextBegin),
    };
  },
} satisfies Operations;
