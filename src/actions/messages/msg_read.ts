/*
 * Marks messages as read in the store first, then reports what has changed by it. The state from
 * before the change is kept, since both reports are decided by comparing with it.
 */
import { chatUnreadReport, msgReadReport } from "~/actions/chat_list/read_report";
import { getChat } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import { msgReadable, msgsRead } from "~/store/messages/msg_read";
import { currentState, registerReducer, updateState } from "~/store/store";

/** These messages are on my screen. */
export class MsgReadAction extends action<{ chatId: string; msgIds: readonly string[] }>() {}

export function msgReadReducersRegister() {
  registerReducer(MsgReadAction, async ({ chatId, msgIds }) => {
    const before = currentState();
    // Picked from the earlier state, because after msgsRead these messages may no longer count as
    // unread.
    const unread = msgIds.filter((msgId) => msgReadable(before, msgId));
    updateState((state) => msgsRead(state, chatId, msgIds));

    const chatUnreadOf = (state: typeof before) => getChat(state, chatId)?.chatUnread;
    // A report that isn't needed leaves false in the list, which Promise.all lets through.
    await Promise.all([
      unread.length > 0 && msgReadReport(unread),
      chatUnreadOf(currentState()) !== chatUnreadOf(before) && chatUnreadReport(chatId),
    ]);
  });
}
