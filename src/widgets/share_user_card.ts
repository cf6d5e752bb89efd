/*
 * Shares a user's card by handing `sendToChosen` one message along with the texts for its title,
 * success and failure.
 */
import { userCardMsg } from "~/actions/messages/card_msgs";
import { translator } from "~/base/text";
import { sendToChosen } from "./lm_message_confirm_dialog/send_to_chosen";

const t = translator("pages.user_card.setting.user_card_setting");

/** Lets the member choose chats and people, who get someone's card. */
export function shareUserCard(userId: string): Promise<boolean> {
  // Built once, so the preview and what is sent are the same object.
  const card = userCardMsg(userId);
  return sendToChosen({
    title: t("share.by_forward", "分享个人名片"),
    preview: { msg: card },
    msgs: () => [card],
    sentText: t("user_card_msg_send.success", "个人名片发送成功"),
    failedText: t("user_card_msg_send.fail", "个人名片发送失败"),
  });
}
