/*
 * Asks first, then runs one delete action for all the given ids and tells how it went.
 */
import { MsgDeleteAction } from "~/actions/messages/msg_change";
import { translator } from "~/base/text";
import { performAndTell } from "~/common/perform_and_tell";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";

const t = translator("main.pages.MessagePage.ChatPanel.Content.MsgItem");

/** Deletes messages for me, once I have confirmed it. Tells whether they are gone. */
export async function msgsDelete(chatId: string, msgIds: readonly string[]): Promise<boolean> {
  const confirmed = await showConfirmDialog({
    title: t("confirm_delete_message", "是否删除消息？"),
    content: t(
      "confirm_delete_message.hint",
      "是否删除该消息（仅自己有效）？\n删除后聊天内的其他人仍能看见该消息",
    ),
    confirmText: t("common.delete", "删除"),
  });
  // False stands both for declining here and for a failed action below, so a caller can't tell the
  // two apart.
  if (!confirmed) return false;
  // The two texts are for the two outcomes, and ok is what the caller gets.
  const { ok } = await performAndTell(new MsgDeleteAction({ chatId, msgIds }), {
    done: t("delete_message_success", "删除成功"),
    failed: t("delete_message_error", "删除失败"),
  });
  return ok;
}
