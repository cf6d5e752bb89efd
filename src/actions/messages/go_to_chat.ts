import { ChatListSnapshotSyncAction } from "~/actions/chat_list/chat_list_snapshot";
import { MarkChatUnreadAction } from "~/actions/chat_list/chat_unread";
import { privateChatId } from "~/actions/chat_list/private_chat";
import { ConnectedAction } from "~/actions/connected";
import { defaultApiClient } from "~/api";
import { delayMs } from "~/base/delay";
import { nav } from "~/base/nav";
import { QuietRefusal, Refusal, refusalOf } from "~/base/refusal";
import { translate } from "~/base/text";
import * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { getChat, getUser } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import { chatOpen, chatOpened, messageTabShow } from "~/store/messages/chat_open";
import type { VamuxContext } from "~/store/records";
import {
  currentState,
  emit,
  onStoreReset,
  perform,
  registerReducer,
  updateState,
} from "~/store/store";
import { MsgPullAction } from "./msg_paging";

/**
 * Opens a chat, or the private one with a user. Of several taps the latest wins; the others fail. So does one that
 * has to wait for the server while the member goes on to another page.
 */
export class GoToChatAction extends action<{
  chatId?: string;
  userId?: string;
  /** Who asks loads the messages. */
  skipLatestPull?: boolean;
  /** The chat rises to the top of the chat list. */
  moveToTop?: boolean;
}>() {}

export function goToChatReducersRegister() {
  let latest: GoToChatAction | undefined;
  onStoreReset(() => {
    latest = undefined;
  });

  /** The chat whose messages couldn't be asked for. The next connection does. */
  let unpulled: string | undefined;
  const msgsPull = async (chatId: string, direction: dto.PullDirection) => {
    unpulled = undefined;
    const { ok } = await perform(new MsgPullAction({ chatId, direction }));
    updateState((state) => chatOpened(state, chatId));
    if (!ok) unpulled = chatId;
  };
  registerReducer(ConnectedAction, () => {
    if (!unpulled || unpulled !== currentState().uiMessagePage.currentChatId) return;
    // The newest ones come by themselves, and to show them would end the reading of older ones.
    void msgsPull(unpulled, dto.PullDirection.OLDER);
  });

  registerReducer(GoToChatAction, async (tap) => {
    latest = tap;
    const known = knownChatId(currentState(), tap);
    if (!known) await delayMs(0); // a page that closes itself right after the tap isn't left by the member
    const page = nav.topPage;
    const isWanted = () => latest === tap && nav.topPage === page;
    let chatId = known;
    try {
      chatId ??= await chatLoad(tap);
    } catch (error) {
      const reason = refusalOf(error) ?? translate("common.go_to_chat.failed", "进入聊天失败！");
      throw isWanted() ? new Refusal(reason) : new QuietRefusal();
    }
    if (!isWanted()) throw new QuietRefusal();

    const { currentChatId } = currentState().uiMessagePage;
    const isOpen = chatId === currentChatId;
    if (isOpen) updateState(messageTabShow);
    else {
      chatEnter(chatId, currentChatId, tap);
      if (!tap.skipLatestPull) void msgsPull(chatId, dto.PullDirection.LATEST);
    }
    openChatPage();
    if (known && !isOpen) void entityCache.fetchChats([known], { fullInfo: true });
  });
}

/** A chat that the server has described needn't be waited for. */
function knownChatId(state: VamuxContext, { chatId, userId }: GoToChatAction): string | undefined {
  const chat = getChat(state, chatId || getUser(state, userId)?.privateChatId);
  return chat?.chatBase && chat.chatId;
}

async function chatLoad({ chatId, userId = "" }: GoToChatAction): Promise<string> {
  if (!chatId) return privateChatId(userId);
  if (!(await entityCache.fetchChats([chatId], { fullInfo: true })))
    throw new Error("no such chat");
  return chatId;
}

function chatEnter(
  chatId: string,
  left: string | undefined,
  { skipLatestPull, moveToTop }: GoToChatAction,
): void {
  updateState((state) => chatOpen(state, chatId, { atMsg: skipLatestPull }));
  emit(new MarkChatUnreadAction({ chatId, markUnread: false }));
  if (left) void defaultApiClient.chatLeave({ chatId: left });
  void defaultApiClient.chatEnter({ chatId, moveToTop });
  emit(new ChatListSnapshotSyncAction());
}

/** Brings the current chat to the front. A chat page below others gives way to a fresh one. */
export function openChatPage(): void {
  if (nav.topPage?.name === "/chat") {
    nav.popUntil("/chat"); // a question about another chat mustn't stay over this one
    return;
  }
  const below = nav.find("/chat");
  if (below) {
    nav.popUntil("/chat");
    nav.close(below.id);
  }
  nav.push("/chat");
}
