import { chatUpsert } from "~/store/entries/chat_upsert";
import { getChat } from "~/store/entries/lookup";
import { messagePageChange } from "~/store/entries/message_page";
import {
  TypingTime,
  type UiChat,
  type VamuxContext,
  VamuxContextUiMessagePageUnreadBadgeDown,
  VamuxContextUiMessagePageUnreadBadgeUp,
} from "~/store/records";
import { UiMsgSelectMode } from "~/store/records/enums";
import { UiCurrentTab } from "~/store/records/tabs";
import { chatMsgListViewportTrim } from "./msg_window";

interface ChatOpenOptions {
  /** It opens at one of its messages, which whoever asks for it shows then. */
  readonly atMsg?: boolean;
}

/** A chat becomes the current one. Nothing on its page is left from the chat before. */
export function chatOpen(
  state: VamuxContext,
  chatId: string,
  { atMsg = false }: ChatOpenOptions = {},
): VamuxContext {
  const chat = getChat(state, chatId);
  const unread = unreadOnOpening(chat);
  const next = messagePageChange(messageTabShow(state), {
    currentChatId: chatId,
    isAwaitingMsgs: true,
    isMsgListFull: false,
    chatFooterPanelVisible: false,
    jumpToMsg: undefined,
    editingMsg: undefined,
    selectMode: UiMsgSelectMode.None,
    selectedMsgIdList: [],
    userTyping: new TypingTime(),
    unreadBadgeUp: new VamuxContextUiMessagePageUnreadBadgeUp(unread),
    unreadBadgeDown: new VamuxContextUiMessagePageUnreadBadgeDown(unread),
  });
  return atMsg
    ? chatUpsert(next, chatId, { msgListViewport: undefined })
    : chatMsgListViewportTrim(next, chatId);
}

/** The messages with which the chat opens have come, or can't be had now. */
export function chatOpened(state: VamuxContext, chatId: string): VamuxContext {
  const isCurrent = state.uiMessagePage.currentChatId === chatId;
  return isCurrent ? messagePageChange(state, { isAwaitingMsgs: false }) : state;
}

export function messageTabShow(state: VamuxContext): VamuxContext {
  return state.with({ uiGlobal: state.uiGlobal.with({ currentTab: UiCurrentTab.MESSAGE }) });
}

/** Opening a chat reads it, so the badges remember what was unread and where reading had stopped. */
function unreadOnOpening(chat: UiChat | undefined) {
  const { chatUnreadCount = 0n, chatReadSeqId = 0n } = chat?.chatUnread ?? {};
  const hasUnread = chatUnreadCount > 0n;
  return {
    afterOpenChat: hasUnread,
    unreadCount: chatUnreadCount,
    jumpToNextChatSeqId: hasUnread ? chatReadSeqId : 0n,
  };
}
