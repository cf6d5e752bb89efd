/*
 * Opens a chooser for one contact or group and sends the card of that one into the given chat. The
 * chosen item is used twice: for the preview, which is built at once from its id, and for the
 * messages themselves, which are made when `fanOut` is called. A user's card is built on the spot,
 * while a group's card needs an action that may come back with nothing.
 */
import { GroupCardMakeAction, groupCardMsg, userCardMsg } from "~/actions/messages/card_msgs";
import { MsgFanOut } from "~/actions/messages/msg_fan_out";
import { translator } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { getChat } from "~/store/entries/lookup";
import { currentState, perform } from "~/store/store";
import { type ChatSelectorItem, itemKey } from "~/widgets/item_cell/item";
import { chatItem } from "~/widgets/item_cell/item_facts";
import { recipientOptions } from "~/widgets/lm_chat_selector/chat_select";
import { sendOnceChosen } from "~/widgets/lm_message_confirm_dialog/send_to_chosen";

const t = translator("pages.chat.widgets.chat_footer_menu_panel");

/** Lets the member choose someone or a group, whose card goes into this chat. */
export async function cardSend(chatId: string): Promise<void> {
  const sentText = t("user_card_msg_send.success", "名片发送成功");
  const failedText = t("user_card_msg_send.fail", "名片发送失败");
  const chat = getChat(currentState(), chatId);
  if (!chat) return;
  // The receiver is fixed to this chat. What the member chooses is whose card is sent, not where
  // it goes.
  const chats = [chatItem(currentState(), chat)];
  // Cards already made during this call, by item key. Asking again for the same group reuses its
  // card instead of performing the action anew. A failure is not stored, so the next attempt tries
  // afresh.
  const cards = new Map<string, MsgFanOut>();
  const cardOf = async (item: ChatSelectorItem) => {
    const card = cards.get(itemKey(item)) ?? (await cardMake(item));
    if (card) cards.set(itemKey(item), card);
    else showErrorToast(failedText);
    return card;
  };
  await sendOnceChosen(
    {
      ...recipientOptions(),
      from: "contacts",
      title: t("send_user_card", "选择名片"),
      maxCount: 1,
    },
    async ([item]) => ({
      chats,
      preview: item && {
        msg: item.type === "GROUP" ? groupCardMsg(item.id) : userCardMsg(item.id),
      },
      fanOut: async () => item && cardOf(item),
    }),
    { sentText, failedText },
  );
}

/** Nothing when the server gives no way into the group. */
async function cardMake({ type, id }: ChatSelectorItem): Promise<MsgFanOut | undefined> {
  if (type !== "GROUP") return new MsgFanOut([userCardMsg(id)]);
  const { value: msg } = await perform(new GroupCardMakeAction({ chatId: id }));
  return msg && new MsgFanOut([msg]);
}
