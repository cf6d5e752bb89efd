/*
 * Watches whether the open chat's group has been marked as left, and if so explains it in a
 * dialog. The mark carries the way it happened, from which the wording is chosen. Confirming leads
 * back to the home page and removes the chat.
 */
import { useEffect } from "react";
import { ChatRemoveAction } from "~/actions/chat_list/chat_remove";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { useStoreSelector } from "~/common/useStoreSelector";
import { GroupQuitSource } from "~/dto";
import { chatDisplayName } from "~/store/entries/display_name";
import { getChat } from "~/store/entries/lookup";
import { currentState, emit } from "~/store/store";
import { showInfoDialog } from "~/widgets/lm_dialog/app_dialog";

const t = translator("pages.chat.chat_page");

/** Tells why I am no longer in the open group. Who has understood goes home, and the group with them. */
export function useGroupRemovedDialog(chatId: string | undefined): void {
  const source = useStoreSelector((state) => getChat(state, chatId)?.group?.isRemoved, [chatId]);
  useEffect(() => {
    // Compared with undefined and not tested for truth, so that a source whose number is 0 would
    // still count.
    const content = chatId && source !== undefined && reasonOf(source, chatId);
    if (!content) return;
    // A dialog that is dismissed unconfirmed changes nothing, and the effect does not ask again
    // until the chat or the source changes, or the page is mounted anew.
    void showInfoDialog(t("tips", "温馨提示"), content).then((isUnderstood) => {
      if (!isUnderstood) return;
      // The chat's page is left first, and the chat is removed after that.
      nav.popUntil("/home");
      emit(new ChatRemoveAction({ chatId }));
    });
  }, [chatId, source]);
}

function reasonOf(source: GroupQuitSource, chatId: string): string | undefined {
  const state = currentState();
  const variables = { name: chatDisplayName(state, getChat(state, chatId)) };
  switch (source) {
    case GroupQuitSource.BY_SELF:
      return t("by_self", '你已经退出群聊"{{name}}"', { variables });
    case GroupQuitSource.BY_REMOVE:
      return t("be_removed", '你已被移除出群聊"{{name}}"', { variables });
    case GroupQuitSource.BY_DEPARTMENT_AUTO_QUIT:
      return t("be_removed_for_department_change", '你因部门变更被移出群聊"{{name}}"', {
        variables,
      });
    case GroupQuitSource.BY_DISBAND:
      return t("be_disbanded", '群聊"{{name}}"已解散', { variables });
    // No text means no dialog, so a new source needs a case here before anybody is told of it.
    default:
      return undefined;
  }
}
