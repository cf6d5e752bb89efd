/** What the message tab and the open chat show besides the records. */
import type { ChangesOf } from "~/base/record";
import * as dto from "~/dto";
import type {
  VamuxContext,
  VamuxContextUiMessagePage,
  VamuxContextUiMessagePageSidebar,
} from "~/store/records";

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
