/** How far I have read the chats, as far as it isn't said by the messages on the screen. */
import { RequestBatcher } from "~/base/request_batcher";
import { action } from "~/store/event_bus";
import { chatMarkRead, chatMarkUnread, chatReadToLatest } from "~/store/messages/chat_unread";
import { currentState, onStoreReset, registerReducer, updateState } from "~/store/store";
import { chatUnreadMarkReport, chatUnreadReport } from "./read_report";

/** Marks a whole chat as read, or one in which nothing is unread as unread. */
export class MarkChatUnreadAction extends action<{ chatId: string; markUnread: boolean }>() {}

/** Moves the read position to the newest message of a chat in which nothing is unread. */
export class ChatReadToLatestAction extends action<{ chatId: string }>() {}

export function chatUnreadReducersRegister() {
  registerReducer(MarkChatUnreadAction, async ({ chatId, markUnread }) => {
    const before = currentState();
    const mark = markUnread ? chatMarkUnread : chatMarkRead;
    updateState((state) => mark(state, chatId));
    if (currentState() !== before) await chatUnreadMarkReport(chatId, markUnread);
  });

  // Many messages may come into one chat at a time.
  const batcher = new RequestBatcher<string>((chatIds) => {
    for (const chatId of new Set(chatIds)) readToLatest(chatId);
  });
  onStoreReset(() => batcher.reset());
  registerReducer(ChatReadToLatestAction, ({ chatId }) => batcher.add(chatId));
}

function readToLatest(chatId: string): void {
  const before = currentState();
  updateState((state) => chatReadToLatest(state, chatId));
  if (currentState() !== before) void chatUnreadReport(chatId);
}
