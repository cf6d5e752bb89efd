import { throwingApiClient } from "~/api";
import { type ListPage, listPageSize } from "~/base/list_page";
import type * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** Which messages are looked for. What is left out doesn't narrow the search. */
export interface MsgsWanted {
  readonly search: string;
  readonly chatIdList?: readonly string[];
  readonly senderIdList?: readonly string[];
  readonly chatTypeList?: readonly dto.ChatType[];
  readonly msgTypeList?: readonly dto.MsgType[];
  readonly isPin?: boolean;
  readonly onlyImageOrVideo?: boolean;
  /** In milliseconds. */
  readonly time?: { readonly begin: bigint; readonly end: bigint };
}

/** Finds messages of all chats or some, page by page, the newest first. */
export class MsgSearchAction extends action<
  MsgsWanted & { skip: bigint; limit?: bigint },
  ListPage<dto.MsgSearchResp_Result>
>() {}

export function msgSearchReducersRegister() {
  registerReducer(MsgSearchAction, async ({ skip, limit = listPageSize, time, ...wanted }) => {
    const { resultList, size, hasMore } = await throwingApiClient.msgSearch({
      ...wanted,
      chatIdList: [...(wanted.chatIdList ?? [])],
      senderIdList: [...(wanted.senderIdList ?? [])],
      chatTypeList: [...(wanted.chatTypeList ?? [])],
      msgTypeList: [...(wanted.msgTypeList ?? [])],
      msgCreatedAtBegin: time?.begin,
      msgCreatedAtEnd: time?.end,
      skip,
      limit,
    });
    // Their chats and senders, with which they are shown, come after them.
    entityCache.putMsgs(resultList.map(({ msg }) => msg));
    return { items: resultList, hasMore, next: skip + size };
  });
}
