import { useEffect } from "react";
import {
  ChatCustomGroupSelectAction,
  DeleteChatCustomGroupAction,
} from "~/actions/chat_list/chat_custom_group";
import { nav } from "~/base/nav";
import { iconDelete, iconEdit, iconMenuUnfold, iconMore, iconUserAdd } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { ChatList } from "~/pages/home/message/chat_list/ChatList";
import type { VamuxContext } from "~/store/records";
import { UiChatListTabType } from "~/store/records/enums";
import { emit } from "~/store/store";
import { EmptyHint } from "~/widgets/EmptyHint";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import { popupMenuShow } from "~/widgets/popup_menu/PopupMenu";
import styles from "./CustomGroupTab.module.css";
import { CustomGroupUnreadBadge } from "./CustomGroupUnreadBadge";
import { customGroupAddChats } from "./custom_group_add_chats";
import { customGroupCreate } from "./custom_group_create";
import { customGroupRename } from "./custom_group_rename";

/** The chats of one of my custom groups. */
export function CustomGroupTab() {
  const { t } = useTranslation("pages.home.message.widgets.chat_custom_group_list");
  const group = useStoreSelector(groupShown);

  // Once there are groups, one of them shows.
  const groupId = group?.chatGroupId;
  useEffect(() => {
    if (groupId) emit(new ChatCustomGroupSelectAction({ chatGroupId: groupId }));
  }, [groupId]);

  if (!group) {
    return (
      <EmptyHint
        text={t("empty_chat_group", "您未创建任何分组")}
        detail={t("chat_could_be_add_in_chat_group", "聊天可以自由放到不同的分组里")}
        button={{
          label: t("create_new_chat_group_empty_button", "新建分组"),
          onTap: customGroupCreate,
        }}
      />
    );
  }
  const remove = async ({
    chatGroupId,
    chatGroupName,
  }: dto.ChatCustomGroupInfo_ChatCustomGroup) => {
    const confirmed = await showConfirmDialog({
      title: t("delete_chat_group", "删除聊天分组"),
      content: t("confirm_to_delete", "你确定要删除这个名称为“{{chatGroupName}}”的聊天分组吗？", {
        variables: { chatGroupName },
      }),
    });
    if (confirmed) emit(new DeleteChatCustomGroupAction({ groupId: chatGroupId }));
  };
  return (
    <>
      <div className={styles.bar}>
        <button
          type="button"
          className={styles.name}
          onClick={() => nav.push("/home/message/customGroupList")}
        >
          <LmIcon icon={iconMenuUnfold} size={scaledFontSize(24)} />
          <span className={styles.text}>{group.chatGroupName}</span>
          <CustomGroupUnreadBadge groupId={group.chatGroupId} />
        </button>
        <button
          type="button"
          className={styles.more}
          aria-label={t("common.more", "更多")}
          onClick={({ currentTarget }) =>
            popupMenuShow(currentTarget, [
              {
                label: t("menu.add_chat_to_group", "添加聊天到当前分组"),
                icon: iconUserAdd,
                onTap: () => customGroupAddChats(group.chatGroupId),
              },
              {
                label: t("menu.edit.chat_group_title", "编辑当前分组名称"),
                icon: iconEdit,
                onTap: () => customGroupRename(group),
              },
              {
                label: t("menu.edit.delete", "删除当前分组"),
                icon: iconDelete,
                onTap: () => void remove(group),
              },
            ])
          }
        >
          <LmIcon icon={iconMore} size={scaledFontSize(24)} />
        </button>
      </div>
      <ChatList
        tabType={UiChatListTabType.group}
        customGroupId={group.chatGroupId}
        emptyText={t("empty_chat", "未添加任何聊天到该分组")}
        emptyButton={{
          label: t("add_chat", "添加聊天"),
          onTap: () => void customGroupAddChats(group.chatGroupId),
        }}
      />
    </>
  );
}

/** The chosen one, or else the first. */
function groupShown({ chat, uiMessagePage }: VamuxContext) {
  const groups = chat.chatCustomGroupInfo.chatCustomGroupList;
  const { currentChatCustomGroupId } = uiMessagePage;
  return groups.find(({ chatGroupId }) => chatGroupId === currentChatCustomGroupId) ?? groups[0];
}
