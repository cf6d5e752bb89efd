import { CreateChatCustomGroupAction } from "~/actions/chat_list/chat_custom_group";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { performAndTell } from "~/common/perform_and_tell";
import { currentState } from "~/store/store";
import { NAME_LENGTH } from "./custom_group_rename";

const t = translator("pages.home.message.chat_custom_group_add");

/** With more than these no further one can be made. */
const MOST_GROUPS = 50;

/** Opens a page for the name of a new custom group. It closes once there is one. */
export function customGroupCreate(): void {
  const { id } = nav.push("/common/text_edit", {
    title: t("title", "新增分组名称"),
    placeholder: t("please_input_new_chat_group_name", "请输入聊天分组的名称"),
    maxLength: NAME_LENGTH,
    maxLines: 5,
    isName: true,
    onSave: async (name: string) => {
      if (!name) return showErrorToast(t("chat_group_name_is_empty", "聊天分组名称不能为空！"));
      if (currentState().chat.chatCustomGroupInfo.chatCustomGroupList.length > MOST_GROUPS) {
        return showErrorToast(t("chat_group_limit", "分组数量不能超过最大上限"));
      }
      const { ok } = await performAndTell(new CreateChatCustomGroupAction({ name }), {
        done: t("create_chat_group_successful", "创建聊天分组成功！"),
        failed: t("create_chat_group_failed", "创建聊天分组失败！"),
      });
      if (ok) nav.close(id);
    },
  });
}
