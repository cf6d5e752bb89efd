/** My own settings for a chat. They change when the server tells so. */
import { ApiError, defaultApiClient, throwingApiClient } from "../api";
import type * as dto from "../dto";
import { entityCache } from "../store/entity_cache";
import { action } from "../store/event_bus";
import { getChat } from "../store/lookup";
import { messagePageChange } from "../store/message_page";
import { currentState, registerReducer, updateState } from "../store/store";

/** The server's answer when the settings have changed since this device heard of them. */
const OUTDATED = 40000010;

export class UpdateChatUserAction extends action<{
  chatId: string;
  update: (chatUserInfo: dto.ChatUserInfo) => dto.ChatUserInfo;
}>() {}

/** Takes a chat off the chat list until something happens in it. */
export class HideChatAction extends action<{ chatId: string }>() {}

export function chatUserReducersRegister() {
  registerReducer(UpdateChatUserAction, async (action) => {
    try {
      await chatUserInfoSend(action);
    } catch (error) {
      if (!(error instanceof ApiError) || error.code !== OUTDATED) throw error;
      await entityCache.fetchChats([action.chatId], { force: true });
      await chatUserInfoSend(action);
    }
  });

  registerReducer(HideChatAction, async ({ chatId }) => {
    if (!(await defaultApiClient.chatHide({ chatId }))) return;
    if (currentState().uiMessagePage.currentChatId !== chatId) return;
    updateState((state) => messagePageChange(state, { currentChatId: undefined }));
  });
}

async function chatUserInfoSend({ chatId, update }: UpdateChatUserAction): Promise<void> {
  const chatUserInfo = getChat(currentState(), chatId)?.chatUserInfo;
  if (!chatUserInfo) return;
  await throwingApiClient.chatUserUpdate({ chatId, chatUserInfo: update(chatUserInfo) });
}
