/*
 * Builds the menu of a chat's row from its view model. Each switch, such as pinning or muting,
 * becomes one entry that offers the opposite of the present state, and its tap emits an action. In
 * a custom group the choice is shorter and ends with taking the chat out of the group, which asks
 * first.
 */
import { RemoveFromChatCustomGroupAction } from "~/actions/chat_list/chat_custom_group";
import { HideChatAction } from "~/actions/chat_list/chat_remove";
import { MarkChatUnreadAction } from "~/actions/chat_list/chat_unread";
import { UpdateChatUserAction } from "~/actions/chat_list/chat_update";
import { translator } from "~/base/text";
import {
  iconCancelDealLater,
  iconCancelStickOnTop,
  iconDealLater,
  iconDelete,
  iconExpand,
  iconEyeInvisible,
  iconMessageRead,
  iconMessageUnread,
  iconNotification,
  iconNotificationClose,
  iconShrink,
  iconStickOnTop,
} from "~/common/icons";
import * as dto from "~/dto";
import { emit } from "~/store/store";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import type { PopupEntry } from "~/widgets/popup_menu/PopupMenu";
import type { ChatListRowVm } from "./chat_list_row_vm";

const t = translator("home.message.widgets.chat_item");

/** What can be done with a chat without opening it. */
export function chatRowMenu(
  chatId: string,
  chat: ChatListRowVm,
  customGroupId?: string,
): PopupEntry[] {
  // Called while the menu is being built, it returns the handler for the tap, so nothing is
  // emitted before that. The action gets a function that lays the change over the info it is
  // given, rather than a finished record.
  const set = (change: Partial<dto.ChatUserInfo>) => () => {
    const chatUserInfoUpdate = (info: dto.ChatUserInfo) => dto.change(info, change);
    emit(new UpdateChatUserAction({ chatId, chatUserInfoUpdate }));
  };
  // Works in two steps like `set`, but unread has an action of its own.
  const markUnread = (isUnread: boolean) => () =>
    emit(new MarkChatUnreadAction({ chatId, markUnread: isUnread }));

  // Icon and label tell what a tap will do, not how things stand: a pinned chat offers to be
  // unpinned.
  const pin = chat.isPinned
    ? entry(
        iconCancelStickOnTop,
        t("cancel_stick_on_top", "取消置顶"),
        set({ isStickOnTop: false }),
      )
    : entry(iconStickOnTop, t("stick_on_top", "置顶"), set({ isStickOnTop: true }));
  const later = chat.isDealLater
    ? entry(iconCancelDealLater, t("cancel_deal_later", "移出待办"), set({ isDealLater: false }))
    : entry(iconDealLater, t("deal_later", "加入待办"), set({ isDealLater: true }));
  // Goes by the number itself: a chat with 3 unread can be marked as read, one with 0 as unread.
  const read =
    chat.unreadCount > 0
      ? entry(iconMessageRead, t("mark_read", "标为已读"), markUnread(false))
      : entry(iconMessageUnread, t("mark_unread", "标为未读"), markUnread(true));
  const mute = chat.isMuted
    ? entry(iconNotification, t("unmute", "取消免打扰"), set({ isMuteNotification: false }))
    : entry(iconNotificationClose, t("mute", "消息免打扰"), set({ isMuteNotification: true }));
  // `isMinimized` comes from the view model, while the change sets the field `isMinimize` of the
  // user's info.
  const fold = chat.isMinimized
    ? entry(iconExpand, t("cancel_minimize", "取消折叠"), set({ isMinimize: false }))
    : entry(iconShrink, t("minimize", "折叠聊天"), set({ isMinimize: true }));
  const hide = entry(iconEyeInvisible, t("hide", "隐藏聊天"), () =>
    emit(new HideChatAction({ chatId })),
  );
  // Outside a custom group all six entries are offered and there is nothing to be removed from.
  if (!customGroupId) return [pin, later, read, mute, fold, hide];
  const remove = entry(iconDelete, t("remove_from_chat_group", "从分组中删除"), () => {
    void removeFromGroup(customGroupId, chatId, chat.name);
  });
  // Pinning, folding and hiding are left out within a group.
  return [later, read, mute, remove];
}

/**
 * The action goes out only after a yes in the dialog. The chat's name fills the place in the
 * question, and is the one known when the menu was built.
 */
async function removeFromGroup(groupId: string, chatId: string, chatName: string): Promise<void> {
  const confirmed = await showConfirmDialog({
    title: t("delete_chat_from_chat_group", "将聊天从分组中移除"),
    content: t("confirm_to_delete", "你确定要将名称为“{{chatName}}”的聊天从该分组中移除吗？", {
      variables: { chatName },
    }),
  });
  if (confirmed) emit(new RemoveFromChatCustomGroupAction({ groupId, chatId }));
}

function entry(icon: string, label: string, onTap: () => void): PopupEntry {
  return { icon, label, onTap };
}
