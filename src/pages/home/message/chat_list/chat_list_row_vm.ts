import * as dto from "../../../../dto";
import { isChatMutedOrMinimized, isGroupChat } from "../../../../store/chat_predicates";
import { chatAvatar, chatDisplayName, userDisplayName } from "../../../../store/display_name";
import { chatLatestMsg, getChat, getMsg, getUser } from "../../../../store/lookup";
import type { UiChat, UiMsg, VamuxContext } from "../../../../store/records";
import { getSettings } from "../../../../store/settings";

export type ChatListRowVm = ReturnType<typeof chatListRowVm>;

/** What a row of the chat list shows of its chat. */
export function chatListRowVm(state: VamuxContext, chatId: string) {
  const chat = getChat(state, chatId);
  const { chatUserInfo, chatUnread } = chat ?? {};
  const latestMsg = chatLatestMsg(state, chat);
  const sender = getUser(state, latestMsg?.msgBase?.senderId);
  const isQuiet = isChatMutedOrMinimized(chat);
  return {
    name: chatDisplayName(state, chat),
    avatar: chatAvatar(state, chat),
    isGroup: isGroupChat(chat),
    removedBy: chat?.group?.isRemoved,
    isPinned: chatUserInfo?.isStickOnTop ?? false,
    isDealLater: chatUserInfo?.isDealLater ?? false,
    /** `undefined` when the chat has no settings that could say so. */
    isMinimized: chatUserInfo?.isMinimize,
    isMuted: chatUserInfo?.isMuteNotification ?? false,
    isQuiet,
    showsDot: isQuiet && getSettings(state).mutedChatUnreadBadger === "red_dot",
    unreadCount: Number(chatUnread?.chatUnreadCount ?? 0n),
    latestMsg,
    senderName: userDisplayName(sender, chat),
    isSentByMe: sender !== undefined && sender.userId === state.profile.userId,
    /** What I have begun to write, unless it is in the composer that lies open. */
    draft: state.uiMessagePage.currentChatId === chatId ? undefined : draftOf(chat),
    hasMention: (chatUnread?.chatUnreadMentionCount ?? 0n) > 0n,
    hasAnnouncement: hasUnreadAnnouncement(state, chat),
    hasJoinRequest: hasPendingJoinRequest(state, chat),
    myUserId: state.profile.userId,
  };
}

function draftOf(chat: UiChat | undefined): UiMsg | undefined {
  const draft = chat?.localDraft;
  const isEmpty =
    !draft?.msgBase ||
    (draft.msgBase.msgType === dto.MsgType.UNKNOWN_MSG && !draft.msgPropReply?.replyMsgId);
  return isEmpty ? undefined : draft;
}

function hasUnreadAnnouncement(state: VamuxContext, chat: UiChat | undefined): boolean {
  const msgBase = getMsg(state, chat?.group?.groupLatestAnnouncementId)?.msgBase;
  if (!msgBase || !chat?.chatUnread) return false;
  return chat.chatUnread.chatReadSeqId < msgBase.chatSeqId;
}

function hasPendingJoinRequest(state: VamuxContext, chat: UiChat | undefined): boolean {
  const msg = getMsg(state, chat?.group?.groupLatestJoinRequestId);
  return msg !== undefined && msg.msgPropRead?.isRead !== true;
}
