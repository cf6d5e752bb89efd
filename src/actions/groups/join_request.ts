/*
 * Pages through a group's join requests and sends a manager's answer to one. The list handler
 * pulls messages from the server, puts them in the entity cache and returns only their ids with
 * the cursor for the next page. The decision handler changes nothing in the store itself.
 */
import { msgReadReport } from "~/actions/chat_list/read_report";
import { throwingApiClient } from "~/api";
import { type ListPage, listPageSize } from "~/base/list_page";
import * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { chatUpsert } from "~/store/entries/chat_upsert";
import { getMsg } from "~/store/entries/lookup";
import { msgUpsert } from "~/store/entries/msg_upsert";
import { action } from "~/store/event_bus";
import type { VamuxContext } from "~/store/records";
import { registerReducer, updateState } from "~/store/store";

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

export function joinRequestReducersRegister() {
  registerReducer(JoinRequestListAction, async ({ chatId, begin }) => {
    const { msgList, hasMore, chatSeqIdNextBegin } = await throwingApiClient.msgPullByChat({
      chatId,
      chatSeqIdBegin: begin,
      limit: listPageSize,
      direction: dto.PullDirection.OLDER,
      inboxTag: dto.ChatInboxTag.GROUP_JOIN,
    });
    entityCache.putMsgs(msgList);
    const items = msgList.map(({ msgId }) => msgId);
    const [latest] = items;
    // Reports the whole page as read, not just its top entry. Nobody waits for the report, and an
    // empty page sends none.
    if (latest) void msgReadReport(items);
    // Only the page from 0n starts at the latest request. Further down, say from 120n, the top
    // entry is an older one and would set the group's latest request back.
    if (latest && begin === 0n) updateState((state) => latestRequestRead(state, chatId, latest));
    return { items, hasMore, next: chatSeqIdNextBegin };
  });
  registerReducer(JoinRequestDecideAction, async ({ chatId, msgId, allow }) => {
    await throwingApiClient.groupMemberJoinInvitationConfirm({
      joinRequestMsgId: msgId,
      chatId,
      allow,
    });
  });
}

/** I have seen it, so its notice goes. */
function latestRequestRead(state: VamuxContext, chatId: string, msgId: string): VamuxContext {
  const next = chatUpsert(state, chatId, { group: { groupLatestJoinRequestId: msgId } });
  // A message without a read record starts from an empty one, so the change below has something to
  // build on.
  const before = getMsg(next, msgId)?.msgPropRead ?? dto.emptyOf(dto.MsgPropReadSchema);
  const msgPropRead = dto.change(before, { isRead: true });
  return msgUpsert(next, msgId, { msgPropRead }, { overwrite: true });
}
