/*
 * Draws the bar above the chats of one custom group. Its left part shows the group's name and
 * unread badge and leads to the list of groups; the button on the right opens a menu to add chats,
 * rename the group or delete it. Adding and renaming are handed to functions of their own, while
 * deletion is confirmed here and then emitted to the store. The bar keeps no state: it shows the
 * group it is given.
 */
import { DeleteChatCustomGroupAction } from "~/actions/chat_list/chat_custom_group";
import { nav } from "~/base/nav";
import { IconButton } from "~/common/IconButton";
import { iconDelete, iconEdit, iconMenuUnfold, iconMore, iconUserAdd } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { emit } from "~/store/store";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import { popupMenuShow } from "~/widgets/popup_menu/PopupMenu";
import styles from "./CustomGroupBar.module.css";
import { CustomGroupUnreadBadge } from "./CustomGroupUnreadBadge";
import { customGroupAddChats } from "./custom_group_add_chats";
import { customGroupRename } from "./custom_group_rename";

interface CustomGroupBarProps {
  readonly group: dto.ChatCustomGroupInfo_ChatCustomGroup;
}

/** The name of a custom group, which leads to the others, and what can be done with it. */
export function CustomGroupBar({ group }: CustomGroupBarProps) {
  const { t } = useTranslation("pages.home.message.widgets.chat_custom_group_list");
  const { chatGroupId, chatGroupName } = group;
  // Deleting takes two steps: the menu entry asks, and the action goes out after a yes. The
  // question carries the group's name, so the member can see which one is meant.
  const remove = async () => {
    const confirmed = await showConfirmDialog({
      title: t("delete_chat_group", "删除聊天分组"),
      content: t("confirm_to_delete", "你确定要删除这个名称为“{{chatGroupName}}”的聊天分组吗？", {
        variables: { chatGroupName },
      }),
    });
    // The action is emitted and its outcome isn't looked at here, so the bar tells of neither
    // success nor failure.
    if (confirmed) emit(new DeleteChatCustomGroupAction({ groupId: chatGroupId }));
  };
  return (
    <div className={styles.bar}>
      <button
        type="button"
        className={styles.name}
        onClick={() => nav.push("/home/message/customGroupList")}
      >
        <LmIcon icon={iconMenuUnfold} size={scaledFontSize(24)} />
        <span className={styles.text}>{chatGroupName}</span>
        <CustomGroupUnreadBadge groupId={chatGroupId} />
      </button>
      <IconButton
        className={styles.more}
        icon={iconMore}
        size={scaledFontSize(24)}
        label={t("common.more", "更多")}
        onTap={(button) =>
          popupMenuShow(button, [
            {
              label: t("menu.add_chat_to_group", "添加聊天到当前分组"),
              icon: iconUserAdd,
              onTap: () => customGroupAddChats(chatGroupId),
            },
            {
              label: t("menu.edit.chat_group_title", "编辑当前分组名称"),
              icon: iconEdit,
              // Renaming gets the whole group, not just its id, because the edit page starts with
              // the current name.
              onTap: () => customGroupRename(group),
            },
            {
              label: t("menu.edit.delete", "删除当前分组"),
              icon: iconDelete,
              onTap: () => void remove(),
            },
          ])
        }
      />
    </div>
  );
}
