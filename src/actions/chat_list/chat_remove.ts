/** Chats that I don't want to see, or can't any more. */
import { ChatBatchFetchAction } from "~/actions/records";
import { throwingApiClient } from "~/api";
import { chatClose, chatRemove } from "~/store/chat_list/chat_remove";
import { getChat } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import { currentState, emit, registerReducer, updateState } from "~/store/store";
import { ChatListSnapshotSyncAction } from "./chat_list_snapshot";

/** Takes a chat off the chat list until something happens in it. */
export class HideChatAction extends action<{ chatId: string }>() {}

/** Forgets a group that is over for me. */
export class ChatRemoveAction extends action<{ chatId: string }>() {}

export function chatRemoveReducersRegister() {
  registerReducer(HideChatAction, async ({ chatId }) => {
    // The server hides nothing for who isn't in the group any more.
    const isOver = getChat(currentState(), chatId)?.group?.isRemoved !== undefined;
    if (isOver) return emit(new ChatRemoveAction({ chatId }));
    await throwingApiClient.chatHide({ chatId });
    updateState((state) => chatClose(state, chatId));
  });
  registerReducer(ChatRemoveAction, ({ chatId }) => {
    updateState((state) => chatRemove(state, chatId));
    // Notices in other chats go on naming it.
    emit(new ChatBatchFetchAction({ chatIds: [chatId] }));
    emit(new ChatListSnapshotSyncAction());
  });
}
