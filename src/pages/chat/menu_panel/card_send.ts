import { GroupCardMakeAction, groupCardMsg, userCardMsg } from "~/actions/messages/card_msgs";
import { MsgFanOut } from "~/actions/messages/msg_fan_out";
import { translator } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { getChat } from "~/store/entries/lookup";
import { currentState, perform } from "~/store/store";
import { type ChatSelectorItem, itemKey } from "~/widgets/item_cell/item";
import { chatItem } from "~/widgets/item_cell/item_facts";
import { chatSelect, recipientOptions } from "~/widgets/lm_chat_selector/chat_select";
import { confirmSendDialog } from "~/widgets/lm_message_confirm_dialog/confirm_send_dialog";
import { deliveriesTell } from "~/widgets/lm_message_confirm_dialog/send_to_chosen";

const t = translator("pages.chat.widgets.chat_footer_menu_panel");

/** Lets the member choose someone or a group, whose card goes into this chat. */
export async function cardSend(chatId: string): Promise<void> {
  const sentText = t("user_card_msg_send.success", "名片发送成功");
  const failedText = t("user_card_msg_send.fail", "名片发送失败");
  const cards = new Map<string, MsgFanOut>(); // another try sends nothing twice
  let note = "";
  await chatSelect({
    ...recipientOptions(),
    from: "contacts",
    title: t("send_user_card", "选择名片"),
    maxCount: 1,
    onConfirm: async (chosen) => {
      const [item] = chosen;
      const chat = getChat(currentState(), chatId);
      if (!item || !chat) return [];
      const decision = await confirmSendDialog({
        chats: [chatItem(currentState(), chat)],
        preview: { msg: item.type === "GROUP" ? groupCardMsg(item.id) : userCardMsg(item.id) },
        note,
      });
      note = decision.note;
      if (!decision.confirmed) return chosen;

      const card = cards.get(itemKey(item)) ?? (await cardOf(item));
      if (!card) {
        showErrorToast(failedText);
        return chosen;
      }
      cards.set(itemKey(item), card);
      const deliveries = await card.send([{ target: chatId }], note);
      deliveriesTell(deliveries, { sentText, failedText });
      return deliveries.every(({ ok }) => ok) ? [] : chosen;
    },
  });
}

/** Nothing when the server gives no way into the group. */
async function cardOf({ type, id }: ChatSelectorItem): Promise<MsgFanOut | undefined> {
  if (type !== "GROUP") return new MsgFanOut([userCardMsg(id)]);
  const { value: msg } = await perform(new GroupCardMakeAction({ chatId: id }));
  return msg && new MsgFanOut([msg]);
}
