/** What the message tab and the open chat show besides the records. */
import type { ChangesOf } from "~/base/record";
import * as dto from "~/dto";
import type {
  VamuxContext,
  VamuxContextUiMessagePage,
  VamuxContextUiMessagePageSidebar,
} from "~/store/records";
import { getChat, getMsg } from "./lookup";
import { msgIsSystemNotice } from "./msg_predicates";

export function messagePageChange(
  state: VamuxContext,
  changes: ChangesOf<VamuxContextUiMessagePage>,
): VamuxContext {
  return state.with({ uiMessagePage: state.uiMessagePage.with(changes) });
}

export function sidebarChange(
  state: VamuxContext,
  changes: ChangesOf<VamuxContextUiMessagePageSidebar>,
): VamuxContext {
  return messagePageChange(state, { sidebar: state.uiMessagePage.sidebar.with(changes) });
}

/** What a member writes into a complaint about the open chat. */
export type ChatComplainPatch = Partial<
  Pick<
    dto.ChatComplainBase,
    "complainReason" | "complainSpecificReason" | "complainDescription" | "msgIdList"
  >
>;

export function chatComplainPatchApply(
  state: VamuxContext,
  patch: ChatComplainPatch,
): VamuxContext {
  const { chatComplain } = state.uiMessagePage.sidebar;
  return sidebarChange(state, { chatComplain: dto.change(chatComplain, patch) });
}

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
