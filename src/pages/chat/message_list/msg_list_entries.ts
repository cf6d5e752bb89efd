import type { List } from "immutable";
import type { UiMsgListItem } from "~/store/records";
import { laterTime } from "~/widgets/msg_list/later_time";

/** A message of the list, with what stands between it and the next one. */
export interface MsgListEntry {
  readonly msgId: string;
  /** Tells it from the others. Unlike its id it stays when the server has the message. */
  readonly key: string;
  /** The time of the next one, when it came much later. */
  readonly nextTime?: bigint;
  /** The next one is the first that was unread when the chat was opened. */
  readonly isNextUnread?: boolean;
}

/**
 * What stands between two messages belongs to the upper one, so that none changes its height when older
 * ones come in before it. The time of the very first stands at the head of the list.
 */
export function msgListEntriesBuild(
  items: List<UiMsgListItem> | undefined,
  /** Where reading had stopped; 0 when nothing was unread. */
  readPlace = 0n,
): MsgListEntry[] {
  const all = items?.toArray() ?? [];
  return all.map(({ msgId, msgCreatedAt, chatSeqIdClient }, index) => {
    const key = String(chatSeqIdClient);
    const next = all[index + 1];
    if (!next) return { msgId, key };
    return {
      msgId,
      key,
      nextTime: laterTime(msgCreatedAt, next.msgCreatedAt),
      isNextUnread:
        readPlace > 0n && chatSeqIdClient <= readPlace && next.chatSeqIdClient > readPlace,
    };
  });
}
