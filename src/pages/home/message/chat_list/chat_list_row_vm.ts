/*
 * Gathers from the store what a row, its preview and its menu need to know of one chat. The facts
 * that kept rows share come from `chatRowFacts`, and the rest is added here. It only reads the
 * state, and a chat or sender that is not there yields defaults.
 */
import * as dto from "~/dto";
import { chatRowFacts } from "~/store/chat_list/chat_row_facts";
import { latestAnnouncement } from "~/store/chat_list/latest_announcement";
import { hasNewJoinRequest, isGroupChat } from "~/store/entries/chat_predicates";
import { chatAvatar, shownUserName } from "~/store/entries/display_name";
import { chatLatestMsg, getChat, getUser } from "~/store/entries/lookup";
import type { UiChat, UiMsg, VamuxContext } from "~/store/records";

/**
 * Taken from the function, so a field added there is at once known to the preview, the prefix and
 * the menu.
 */
export type ChatListRowVm = ReturnType<typeof chatListRowVm>;

/** What a row of the chat list shows of its chat. */
export function chatListRowVm(state: VamuxContext, chatId: string) {
  const chat = getChat(state, chatId);
  const latestMsg = chatLatestMsg(state, chat);
  const sender = getUser(state, latestMsg?.msgBase?.senderId);
  return {
    ...chatRowFacts(state, chatId),
    avatar: chatAvatar(state, chat),
    isGroup: isGroupChat(chat),
    removedBy: chat?.group?.isRemoved,
    isMinimized: chat?.chatUserInfo?.isMinimize ?? false,
    latestMsg,
    senderName: shownUserName(sender, chat),
    isSentByMe: sender !== undefined && sender.userId === state.profile.userId,
    /** What I have begun to write, unless it is in the composer that lies open. */
    draft: state.uiMessagePage.currentChatId === chatId ? undefined : draftOf(chat),
    hasMention: (chat?.chatUnread?.chatUnreadMentionCount ?? 0n) > 0n,
    hasAnnouncement: hasUnreadAnnouncement(state, chat),
    hasJoinRequest: hasNewJoinRequest(state, chat),
    myUserId: state.profile.userId,
  };
}

/**
 * A draft of unknown type counts only if it replies to some message. Without that there is nothing
 * worth showing, and the latest message keeps its place.
 */
function draftOf(chat: UiChat | undefined): UiMsg | undefined {
  const draft = chat?.localDraft;
  const isEmpty =
    !draft?.msgBase ||
    (draft.msgBase.msgType === dto.MsgType.UNKNOWN_MSG && !draft.msgPropReply?.replyMsgId);
  return isEmpty ? undefined : draft;
}

/**
 * Compares places in the chat: read up to 6 with an announcement at 7 is unread, read up to 7 is
 * not. If either side is missing, the answer is false.
 */
function hasUnreadAnnouncement(state: VamuxContext, chat: UiChat | undefined): boolean {
  const msgBase = latestAnnouncement(state, chat)?.msgBase;
  if (!msgBase || !chat?.chatUnread) return false;
  return chat.chatUnread.chatReadSeqId < msgBase.chatSeqId;
}
