import { UpdateChatAction } from "~/actions/chat_list/chat_update";
import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { useStoreSelector } from "~/common/useStoreSelector";
import * as dto from "~/dto";
import { isGroupOwnerOrAdmin } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { emit } from "~/store/store";

/** A group's settings, and the ways to change them for those who run it. They follow when the server tells. */
export function useGroupSettings(chatId: string) {
  const { isManager = false, ...group } =
    useStoreSelector((state) => groupSettingsVm(state, chatId), [chatId]) ?? {};
  return {
    ...group,
    /** What goes into each cell that changes something: for all others it only informs. */
    lock: { disabled: !isManager, onDisabledTap: noPermissionTell },
    baseChange: (changes: Partial<dto.ChatBase_GroupBase>) =>
      emit(new UpdateChatAction({ chatId, groupBaseUpdate: (base) => dto.change(base, changes) })),
    infoChange: (changes: Partial<dto.ChatInfo_GroupInfo>) =>
      emit(new UpdateChatAction({ chatId, groupInfoUpdate: (info) => dto.change(info, changes) })),
  };
}

function noPermissionTell(): void {
  showErrorToast(translate("common.no_permission", "无权限"));
}

function groupSettingsVm(state: VamuxContext, chatId: string) {
  const chat = getChat(state, chatId);
  return {
    isManager: isGroupOwnerOrAdmin(chat),
    base: chat?.chatBase?.groupBase,
    info: chat?.chatInfo?.groupInfo,
  };
}
