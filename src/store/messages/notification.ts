/** What the device tells of new messages while nobody looks at the app. */
import { serverNowMs } from "~/base/clock";
import { plainName } from "~/base/plain_name";
import { appName, translate } from "~/base/text";
import * as dto from "~/dto";
import {
  isChatMutedOrMinimized,
  isGroupChat,
  isPrivateChat,
} from "~/store/entries/chat_predicates";
import { chatDisplayName, stickerDisplayName, userDisplayName } from "~/store/entries/display_name";
import { getChat, getMsg, getUser } from "~/store/entries/lookup";
import { isMsgRecalled, isMsgSentByMe } from "~/store/entries/msg_predicates";
import type { UiMsg, VamuxContext } from "~/store/records";
import { isMsgMentioningMe } from "./mention";
import { msgTraitsOf } from "./msg_kinds";
import { msgPlainText } from "./msg_text";

/** The latest message of a chat of which the member wants to hear, as long as it is unread. */
export function notifiedMsg(state: VamuxContext, chatId: string): UiMsg | undefined {
  const { msgList, chatUnread } = getChat(state, chatId) ?? {};
  const { chatReadSeqId = 0n } = chatUnread ?? {};
  const isRead = (msg: UiMsg | undefined) => (msg?.msgBase?.chatSeqId ?? 0n) <= chatReadSeqId;
  const latest = msgList?.findLast(({ msgId }) => {
    const msg = getMsg(state, msgId);
    return isRead(msg) || (msg !== undefined && isMsgNotified(state, msg));
  });
  const msg = getMsg(state, latest?.msgId);
  return isRead(msg) ? undefined : msg;
}

/** Whether the member wants to hear of it, by the switches of this device and those of the chat. */
export function isMsgNotified(state: VamuxContext, msg: UiMsg): boolean {
  const chat = getChat(state, msg.msgBase?.chatId);
  if (!msg.msgBase?.isCountUnread || isMsgSentByMe(state, msg) || isMsgRecalled(msg)) return false;
  if (!chat || isChatMutedOrMinimized(chat) || isUndisturbed(state)) return false;

  const switches = switchesOf(state);
  if (!switches) return true;
  const isWanted =
    switches.enableNewMessageNotificationAll ||
    (switches.enableNewMessageNotificationPrivateChat && isPrivateChat(chat)) ||
    isMsgMentioningMe(state, msg, {
      mentionMe: switches.enableNewMessageNotificationMentionMe,
      mentionAll: switches.enableNewMessageNotificationMentionAll,
    });
  const isInMeeting = state.uiGlobal.currentRtcRoom !== undefined;
  return (
    switches.enableNewMessageNotification &&
    isWanted &&
    !(isInMeeting && switches.disableNewMessageNotificationDuringMeeting)
  );
}

/** Nothing before the server has told of this device. Until then the member hears of all. */
function switchesOf({ profile }: VamuxContext) {
  return profile.userDevice?.userDeviceInfo.notificationSetting;
}

/** My own status says so, for a time. */
function isUndisturbed(state: VamuxContext): boolean {
  const { userStatus } = getUser(state, state.profile.userId)?.userBase ?? {};
  return Boolean(userStatus?.isMuteNotification) && Number(userStatus?.statusEndAt) > serverNowMs();
}

/** The chat, how much is unread there and what was said last; or only that there is something. */
export function notificationTexts(
  state: VamuxContext,
  msg: UiMsg,
): { title: string; body: string } {
  const chat = getChat(state, msg.msgBase?.chatId);
  const count = Number(chat?.chatUnread?.chatUnreadCount ?? 0n);
  const summary = summaryOf(state, msg);
  const showsDetail = switchesOf(state)?.notificationBarShowMsgDetail ?? true;
  const title = (showsDetail && chatDisplayName(state, chat)) || appName;
  if (!showsDetail || !summary) return { title, body: receivedText(count) };

  const sender = isGroupChat(chat) && userDisplayName(getUser(state, msg.msgBase?.senderId), chat);
  return { title, body: `${unreadText(count)}${sender ? `${sender}: ` : ""}${summary}` };
}

/** In more words than the line in the chat list. */
function summaryOf(state: VamuxContext, msg: UiMsg): string | undefined {
  const body = dto.msgBodyOf(msg);
  const { traits, content } = msgTraitsOf(msg);
  const summary = traits.summary?.(content, msg);
  switch (body?.case) {
    case "text":
      return msgPlainText(state, msg);
    case "groupAnnouncement":
      return `${translate("common.msg_inline.group_announcement", "[群公告]")} ${msgPlainText(state, msg)}`;
    case "sticker": {
      const name = stickerDisplayName(body.value.sticker);
      return name ? `[${name}]` : summary;
    }
    case "driveCard":
      return `${summary} ${plainName(body.value.name)}`;
    case "vote":
      return translate("common.msg_inline.vote", "[投票]");
    default:
      return summary ?? translate("common.msg_inline.unsupported_type", "[不支持的消息类型]");
  }
}

function unreadText(count: number): string {
  if (count <= 1) return "";
  return count > 99
    ? translate("common.notification.dot_messages_count.more", "[99+条]")
    : translate("common.notification.dot_messages_count", "[{{count}}条]", { count });
}

function receivedText(count: number): string {
  return count > 1
    ? translate("common.notification.receive_message.more", "您收到了{{count}}条消息", {
        count: count > 99 ? "99+" : count,
      })
    : translate("common.notification.receive_message.one", "您收到了1条消息");
}
