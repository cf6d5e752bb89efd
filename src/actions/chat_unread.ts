/** How far I have read the chats, as far as it isn't said by the messages on the screen. */
import { defaultApiClient as api } from "../api";
import { newClientId } from "../base/id";
import { RequestBatcher } from "../base/request_batcher";
import { chatMarkRead, chatMarkUnread, chatReadToLatest } from "../store/chat_unread";
import { action } from "../store/event_bus";
import { getChat } from "../store/lookup";
import { currentState, onStoreReset, registerReducer, updateState } from "../store/store";

/** Marks a whole chat as read, or one in which nothing is unread as unread. */
export class MarkChatUnreadAction extends action<{ chatId: string; markUnread: boolean }>() {}

/** Moves the read position to the newest message of a chat in which nothing is unread. */
export class ChatReadToLatestAction extends action<{ chatId: string }>() {}

/** Goes with what this device tells the server about reading, so that it knows its own news. */
export const chatUnreadOperationId = newClientId();

export function chatUnreadReducersRegister() {
  registerReducer(MarkChatUnreadAction, async ({ chatId, markUnread }) => {
    const before = currentState();
    const mark = markUnread ? chatMarkUnread : chatMarkRead;
    updateState((state) => mark(state, chatId));
    if (currentState() === before) return;
    await api.chatUnreadMark({ chatId, markUnread, operationUniqueId: chatUnreadOperationId });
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

/** Tells the server, and with it my other devices, what I have read of a chat. */
export async function chatUnreadReport(chatId: string): Promise<void> {
  const state = currentState();
  await api.chatUnreadUpdate({
    chatId,
    chatUnread: getChat(state, chatId)?.chatUnread,
    chatTotalUnread: state.chat.totalUnread,
    operationUniqueId: chatUnreadOperationId,
  });
}
