import { GroupCardMakeAction, groupCardMsg } from "~/actions/messages/card_msgs";
import { translator } from "~/base/text";
import { performAndTell } from "~/common/perform_and_tell";
import { sendToChosen } from "~/widgets/lm_message_confirm_dialog/send_to_chosen";

const t = translator("pages.chat.chat_more.group_setting");

/** Lets the member choose chats and people, who get a card with which they may join the group. */
export function groupCardShare(chatId: string): void {
  void sendToChosen({
    title: t("share.by_forward", "分享群名片"),
    preview: { msg: groupCardMsg(chatId) },
    msgs: async () => {
      const failed = t("group_card_get.fail", "获取群名片失败");
      const { value: card } = await performAndTell(new GroupCardMakeAction({ chatId }), { failed });
      return card && [card];
    },
    sentText: t("group_card_msg_send.success", "群名片发送成功"),
    failedText: t("group_card_msg_send.fail", "群名片发送失败"),
  });
}
