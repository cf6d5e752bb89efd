/*
 * Marks messages on screen as read in the state, then sends the server the readable ids and, if
 * the chat's unread record was replaced, its new counts.
 */
import { defaultApiClient as api } from "../api";
import { action } from "../store/event_bus";
import { getChat } from "../store/lookup";
import { msgReadable, msgsRead } from "../store/msg_read";
import { currentState, registerReducer, updateState } from "../store/store";
import { chatUnreadOperationId } from "./chat_unread";

/** These messages are on my screen. */
export class MsgReadAction extends action<{ chatId: string; msgIds: readonly string[] }>() {}

export function msgReadReducersRegister() {
  registerReducer(MsgReadAction, async ({ chatId, msgIds }) => {
    // Taken ahead of the update, because the filter and the comparison below both need the old
    // state.
    const before = currentState();
    const msgIdList = msgIds.filter((msgId) => msgReadable(before, msgId));
    updateState((state) => msgsRead(state, chatId, msgIds));

    const now = currentState();
    const chatUnread = getChat(now, chatId)?.chatUnread;
    // An entry may be false, which Promise.all lets through: with no readable ids and the same
    // chatUnread object, no call is made.
    await Promise.all([
      msgIdList.length > 0 && api.msgRead({ msgIdList }),
      chatUnread !== getChat(before, chatId)?.chatUnread &&
        api.chatUnreadUpdate({
          chatId,
          chatUnread,
          chatTotalUnread: now.chat.totalUnread,
          operationUniqueId: chatUnreadOperationId,
        }),
    ]);
  });
}
