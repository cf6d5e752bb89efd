/** The messages that are selected in the open chat. */
import { getChat, getMsg } from "~/store/entries/lookup";
import { messagePageChange } from "~/store/entries/message_page";
import { msgIsSystemNotice } from "~/store/entries/msg_predicates";
import type { VamuxContext } from "~/store/records";

export const selectionLimit = 100;

/**
 * The loaded messages of a chat from one downwards that can be selected, up to the limit, and whether
 * there were more. Nothing when that message isn't loaded.
 */
export function msgsBelow(
  state: VamuxContext,
  chatId: string,
  anchorMsgId: string,
  { excludeAnchor = false } = {},
): { msgIds: readonly string[]; isCut: boolean } | undefined {
  const items = getChat(state, chatId)?.msgListViewport;
  const anchor = items?.findIndex(({ msgId }) => msgId === anchorMsgId) ?? -1;
  if (!items || anchor < 0) return undefined;
  const msgIds = items
    .slice(excludeAnchor ? anchor + 1 : anchor)
    .toArray()
    .flatMap(({ msgId }) => (msgIsSystemNotice(getMsg(state, msgId)) ? [] : msgId));
  return { msgIds: msgIds.slice(0, selectionLimit), isCut: msgIds.length > selectionLimit };
}

/** Keeps the selection true when messages go, or get another id. */
export function msgSelectionFollow(
  state: VamuxContext,
  changed: ReadonlyMap<string, string | undefined>,
): VamuxContext {
  const { selectedMsgIdList: before } = state.uiMessagePage;
  if (!before.some((msgId) => changed.has(msgId))) return state;
  const selectedMsgIdList = before.flatMap((msgId) =>
    changed.has(msgId) ? (changed.get(msgId) ?? []) : msgId,
  );
  return messagePageChange(state, { selectedMsgIdList });
}
