/*
 * Opens the chat selector, adds the confirmed chats to the group in one action, and tells the
 * outcome in a toast.
 */
import { AddToChatCustomGroupAction } from "~/actions/chat_list/chat_custom_group";
import { translator } from "~/base/text";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import { perform } from "~/store/store";
import { chatSelect, recipientOptions } from "~/widgets/lm_chat_selector/chat_select";

const t = translator("pages.home.message.widgets.chat_custom_group_list");

/** Lets the member choose chats, and puts them into a custom group. */
export async function customGroupAddChats(groupId: string): Promise<void> {
  await chatSelect({
    ...recipientOptions(),
    title: t("select_chat.title", "选择聊天"),
    onConfirm: async (chosen) => {
      // A type other than "USER" is sent with isUser false.
      const itemList = chosen.map(({ type, id }) => ({ id, isUser: type === "USER" }));
      const { ok, reason } = await perform(new AddToChatCustomGroupAction({ groupId, itemList }));
      if (ok) showSuccessToast(t("add.success", "聊天添加成功！"));
      else if (reason === "exceed") showErrorToast(t("add.limit", "聊天数量已超过该分组上限！"));
      else showErrorToast(reason ?? t("add.failed", "聊天添加失败！"));
      // The selector gets back an empty list on success and the full choice on failure; the result
      // doesn't tell single chats apart.
      return ok ? [] : chosen;
    },
  });
}
