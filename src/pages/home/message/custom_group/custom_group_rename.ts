/*
 * Opens the shared text editor with a group's present name and saves what is entered through the
 * store. The page closes after a successful save and otherwise stays open.
 */
import { RenameChatCustomGroupAction } from "~/actions/chat_list/chat_custom_group";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { performAndTell } from "~/common/perform_and_tell";
import type * as dto from "~/dto";

const t = translator("pages.home.message.chat_custom_group_edit");

/**
 * custom_group_create uses this too, so new and changed names have the same limit.
 */
export const NAME_LENGTH = 50;

/** Opens a page for the new name of a custom group. It closes once the group has it. */
export function customGroupRename(group: dto.ChatCustomGroupInfo_ChatCustomGroup): void {
  const { id } = nav.push("/common/text_edit", {
    title: t("menu.edit.chat_group_title", "编辑当前分组名称"),
    placeholder: t("please_input_chat_group_name", "请输入聊天分组的名称"),
    initText: group.chatGroupName,
    maxLength: NAME_LENGTH,
    maxLines: 5,
    isName: true,
    onSave: async (name: string) => {
      // An empty name ends here, before any action is performed.
      if (!name) return showErrorToast(t("chat_group_name_is_empty", "聊天分组名称不能为空！"));
      const { chatGroupId: groupId } = group;
      const { ok } = await performAndTell(new RenameChatCustomGroupAction({ groupId, name }), {
        done: t("edit_success", "修改成功！"),
        failed: t("edit_failure", "修改失败！"),
      });
      // The id comes from the push above; onSave runs later, when it is already set.
      if (ok) nav.close(id);
    },
  });
}
