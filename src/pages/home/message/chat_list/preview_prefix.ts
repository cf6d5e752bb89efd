/*
 * Builds the markup that stands before the latest message in a chat row. A chat the member is out
 * of gets a single sentence with the reason and nothing more. Otherwise come the red tags, then
 * the unread count, then the speaker. A draft takes the place of the other tags and the speaker,
 * but the count stays.
 */
import { translator } from "~/base/text";
import { styleToken } from "~/base/token";
import * as dto from "~/dto";
import { isMsgRecalled, msgIsSystemNotice } from "~/store/entries/msg_predicates";
import type { ChatListRowVm } from "./chat_list_row_vm";

const t = translator("home.message.widgets.chat_item");

/** What stands before the latest message of a chat, as markup: what is new there, and who spoke. */
export function previewPrefix(chat: ChatListRowVm): string {
  const { GroupQuitSource } = dto;
  // A match returns at once; any other value of removedBy falls through to the tags below.
  switch (chat.removedBy) {
    case GroupQuitSource.BY_SELF:
      return t("is_removed.by_self", "你已退出群聊");
    case GroupQuitSource.BY_REMOVE:
      return t("is_removed.by_remove", "你已被移出群聊");
    case GroupQuitSource.BY_DISBAND:
      return t("is_removed.by_disband", "群聊已解散");
    case GroupQuitSource.BY_DEPARTMENT_AUTO_QUIT:
      return t("is_removed.by_department_auto_quit", "因部门变动，你已不在群里");
  }
  const tag = (text: string) => `${styleToken(text, { red: true })} `;
  const parts = [];
  if (chat.draft) parts.push(tag(t("common.msg_inline.draft", "[草稿]")));
  else {
    if (chat.hasAnnouncement)
      parts.push(tag(t("common.msg_inline.group_announcement", "[群公告]")));
    if (chat.hasMention) parts.push(tag(t("common.msg_inline.mention_me", "[有人@我]")));
    if (chat.hasJoinRequest) {
      parts.push(tag(t("common.msg_inline.group_join_request", "[进群申请]")));
    }
  }
  if (chat.showsDot && chat.unreadCount > 0) parts.push(`${dotCount(chat.unreadCount)} `);
  if (!chat.draft) parts.push(speaker(chat));
  return parts.join("");
}

function dotCount(count: number): string {
  // 99 still reads "[99条]", while 100 reads "[99+条]".
  return count > 99
    ? t("dot_messages_count.more", "[99+条]")
    : t("dot_messages_count", "[{{count}}条]", { count });
}

/** Names come from outside: as tokens they can't act as markup. */
function speaker({ isGroup, latestMsg, isSentByMe, senderName }: ChatListRowVm) {
  if (!isGroup || !latestMsg || msgIsSystemNotice(latestMsg)) return "";
  // A recalled message gets a quoted name without a colon, and "你" when it is mine; my ordinary
  // messages get no name.
  if (isMsgRecalled(latestMsg)) {
    return isSentByMe ? t("common.you", "你") : `"${styleToken(senderName)}"`;
  }
  return isSentByMe ? "" : `${styleToken(senderName)}: `;
}
