import type { List } from "immutable";
import type { UiMsgListItem } from "../../../store/records";

/** A message of the list, and the time of the one below it when that came much later. */
export interface MsgListEntry {
  readonly msgId: string;
  readonly nextTime?: bigint;
}

/** After a longer pause the time is told again. */
const PAUSE_MS = 300_000n;

/**
 * Times belong to the message above them, so that no message changes its height when older ones come
 * in before it. The time of the first one stands at the head of the list.
 */
export function msgListEntriesBuild(items: List<UiMsgListItem> | undefined): MsgListEntry[] {
  const all = items?.toArray() ?? [];
  return all.map(({ msgId, msgCreatedAt }, index) => {
    const next = all[index + 1]?.msgCreatedAt ?? 0n;
    return next - msgCreatedAt > PAUSE_MS ? { msgId, nextTime: next } : { msgId };
  });
}
