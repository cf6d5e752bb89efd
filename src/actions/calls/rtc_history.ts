import { throwingApiClient } from "~/api";
import { type ListPage, listPageSize } from "~/base/list_page";
import * as dto from "~/dto";
import { rtcHistoryItemsBuild } from "~/store/calls/rtc_history";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** What my inbox says of calls and meetings, the latest first. */
export class RtcHistoryLoadAction extends action<{ userSeqIdBegin: bigint }, ListPage<dto.Msg>>() {}

export function rtcHistoryReducersRegister() {
  registerReducer(RtcHistoryLoadAction, async ({ userSeqIdBegin }) => {
    const { msgList, hasMore, userSeqIdNextBegin } = await throwingApiClient.msgPullByUser({
      userSeqIdBegin,
      direction: dto.PullDirection.OLDER,
      inboxTag: dto.UserInboxTag.RTC,
      limit: listPageSize,
    });
    // How a call went on is told by its room.
    const { items } = rtcHistoryItemsBuild(msgList, Infinity);
    void entityCache.fetchRtcRooms(items.map(({ rtcRoomId }) => rtcRoomId));
    // Without a place to go on from, the first page would come again and again.
    return {
      items: msgList,
      hasMore: hasMore && userSeqIdNextBegin > 0n,
      next: userSeqIdNextBegin,
    };
  });
}
