import { throwingApiClient as api } from "~/api";
import type { ListPage } from "~/base/list_page";
import * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { action } from "~/store/event_bus";
import { emit, registerReducer, updateState } from "~/store/store";

/** I have seen the latest request to join a group, so its notice goes. */
export class MarkJoinRequestReadAction extends action<{ chatId: string; msgId: string }>() {}

/** Requests to join a group, as their managers get them: the ids of these messages, the latest first. */
export class JoinRequestListAction extends action<
  { chatId: string; begin: bigint },
  ListPage<string>
>() {}

/** Lets someone into a group, or not. */
export class JoinRequestDecideAction extends action<{
  chatId: string;
  msgId: string;
  allow: boolean;
}>() {}

const PAGE_SIZE = 30n;

export function joinRequestReducersRegister() {
  registerReducer(JoinRequestListAction, async ({ chatId, begin }) => {
    const { msgList, hasMore, chatSeqIdNextBegin } = await api.msgPullByChat({
      chatId,
      chatSeqIdBegin: begin,
      limit: PAGE_SIZE,
      direction: dto.PullDirection.OLDER,
      inboxTag: dto.ChatInboxTag.GROUP_JOIN,
    });
    entityCache.putMsgs(msgList);
    const items = msgList.map(({ msgId }) => msgId);
    void api.msgRead({ msgIdList: items }).catch(() => {});
    const [latest] = items;
    if (begin === 0n && latest) emit(new MarkJoinRequestReadAction({ chatId, msgId: latest }));
    return { items, hasMore, next: chatSeqIdNextBegin };
  });
  registerReducer(JoinRequestDecideAction, async ({ chatId, msgId, allow }) => {
    await api.groupMemberJoinInvitationConfirm({ joinRequestMsgId: msgId, chatId, allow });
  });

  registerReducer(MarkJoinRequestReadAction, ({ chatId, msgId }) => {
    updateState((state) => {
      const next = chatUpsert(state, chatId, { group: { groupLatestJoinRequestId: msgId } });
      const before = getMsg(next, msgId)?.msgPropRead ?? dto.emptyOf(dto.MsgPropReadSchema);
      const msgPropRead = dto.change(before, { isRead: true });
      return msgUpsert(next, msgId, { msgPropRead }, { overwrite: true });
    });
  });
}
