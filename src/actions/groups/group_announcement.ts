import { throwingApiClient } from "~/api";
import { serverNowMs } from "~/base/clock";
import type { ListPage } from "~/base/list_page";
import * as dto from "~/dto";
import { announcementsTake } from "~/store/chat_list/latest_announcement";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer, updateState } from "~/store/store";

const COUNT = 30n;
/** The server's clock is known only roughly, and the newest one mustn't be missing. */
const SLACK_MS = 60_000;

/** Gets the thirty newest announcements of a group, and gives their message ids. */
export class GroupAnnouncementsLoadAction extends action<{ chatId: string }, ListPage<string>>() {}

export function groupAnnouncementReducersRegister() {
  registerReducer(GroupAnnouncementsLoadAction, async ({ chatId }) => {
    const { resultList } = await throwingApiClient.msgSearch({
      msgTypeList: [dto.MsgType.GROUP_ANNOUNCEMENT],
      chatIdList: [chatId],
      msgCreatedAtEnd: BigInt(serverNowMs() + SLACK_MS),
      limit: COUNT,
    });
    const msgs = resultList.map(({ msg }) => msg);
    const msgIds = msgs.map(({ msgId }) => msgId);
    entityCache.putMsgs(msgs);
    updateState((state) => announcementsTake(state, chatId, msgIds));
    return { items: msgIds, hasMore: false };
  });
}
