/*
 * Puts a changed group setting into words, and lends the history phrase and the error for unknown
 * values to the other notices. The update type picks which field of the chat in the notice is
 * read, and small helpers turn roles, visibility and history limits into phrases for the sentence.
 * Values without a phrase throw instead of giving a vague line, and the error passes through
 * groupSettingsNotice to its caller.
 */
import { plainName } from "~/base/plain_name";
import { translator } from "~/base/text";
import { formatTimestamp } from "~/base/time_format";
import { styleToken, userToken } from "~/base/token";
import * as dto from "~/dto";

const { ChatUpdateType, GroupAllowType, GroupNotifyType } = dto;
type History = dto.ChatInfo_GroupInfo_GroupNewMemberViewHistory;

/**
 * A bigint like the history value it is compared with; a plain number would never be strictly
 * equal to it, and multiplying the two kinds throws.
 */
const DAY_MS = 86_400_000n;

/** Who changed a setting of a group, and how it stands since then. Fails for one that is new to us. */
export function groupSettingsNotice(notice: dto.MsgChatUpdateNotify, twelveHour: boolean): string {
  return `${userToken(notice.operatorId)} ${settingPhrase(notice, twelveHour)}`;
}

function settingPhrase({ chat, updateType }: dto.MsgChatUpdateNotify, twelveHour: boolean) {
  const t = translator("common.msg_render.chat_update_notify");
  const { groupBase } = chat.chatBase;
  const { groupInfo } = chat.chatInfo;
  // Both helpers are functions, so a role or scope is put into words only in the case that needs
  // it. Worked out up front, an unknown value in some other setting would make every notice throw.
  const by = (allowed: dto.GroupAllowType) => ({ variables: { text: rolePhrase(allowed) } });
  const to = (notified: dto.GroupNotifyType) => ({ variables: { text: scopePhrase(notified) } });

  switch (updateType) {
    case ChatUpdateType.GROUP_NAME: {
      // The check is on the cleaned name, so one that plainName reduces to nothing reads as a
      // return to the default name.
      const groupName = plainName(groupBase.groupName);
      if (!groupName) return t("group_name_update.default", "恢复了默认群名称");
      // The name goes in as a token and not as bare text, because the finished string is parsed as
      // markup.
      return t("group_name_update", '将群名称修改为 "{{groupName}}"', {
        variables: { groupName: styleToken(groupName) },
      });
    }
    case ChatUpdateType.GROUP_AVATAR:
      return t("group_avatar_update", "修改了群头像");
    case ChatUpdateType.GROUP_IS_PUBLIC:
      return groupBase.groupIsPublic
        ? t("group_public", "将群聊设为公开，组织内任何人可以通过搜索加入本群")
        : t("group_public_disabled", "将群聊设为非公开，只有被邀请的人可以加入本群");
    case ChatUpdateType.GROUP_JOIN_CONFIRM:
      return groupBase.groupJoinConfirm
        ? t("group_join_confirm", "开启了进群确认，新成员进群需要群主或管理员确认")
        : t("group_join_confirm_disabled", "关闭了进群确认，新成员进群不需要群主或管理员确认");
    // The phrase already holds the verb, as in "可以查看 3 天内的", so the sentence around it only adds
    // who and what.
    case ChatUpdateType.GROUP_NEW_MEMBER_VIEW_HISTORY: {
      const text = historyPhrase(groupInfo.groupNewMemberViewHistory, twelveHour);
      const variables = { text };
      return t("group_new_member_view_history", "设置了新成员{{text}}历史消息", { variables });
    }
    // This setting and the next are about who sees a message, so they take a scope phrase; the
    // permissions further down take a role phrase.
    case ChatUpdateType.GROUP_MEMBER_JOIN_NOTIFY: {
      const visible = to(groupInfo.groupMemberJoinNotify);
      return t("group_member_join_notify", "设置了新成员进群消息{{text}}", visible);
    }
    case ChatUpdateType.GROUP_MEMBER_QUIT_NOTIFY: {
      const visible = to(groupInfo.groupMemberQuitNotify);
      return t("group_member_quit_notify", "设置了成员退群消息{{text}}", visible);
    }
    case ChatUpdateType.GROUP_ALLOW_EXTERNAL_MEMBER:
      return groupInfo.groupAllowExternalMember
        ? t("group_allow_external_member", "开启了允许加入外部组织用户，外部组织的用户能被添加入群")
        : t(
            "group_allow_external_member_disabled",
            "关闭了允许加入外部组织用户，外部组织的用户不能被添加入群",
          );
    case ChatUpdateType.GROUP_ALLOW_CUSTOM_ALIAS:
      return groupBase.groupAllowCustomAlias
        ? t("group_allow_custom_alias", "开启了允许自定义昵称")
        : t("group_allow_custom_alias_disabled", "关闭了允许自定义昵称");
    // From here on the sentences begin with who may do something: for admins only, this one reads
    // "设置了仅群主和管理员可以修改群名称、群头像".
    case ChatUpdateType.GROUP_ALLOW_UPDATE_BASE_INFO: {
      const allowed = by(groupInfo.groupAllowUpdateBaseInfo);
      return t("group_allow_update_base_info", "设置了{{text}}可以修改群名称、群头像", allowed);
    }
    case ChatUpdateType.GROUP_ALLOW_PIN: {
      const allowed = by(groupInfo.groupAllowPin);
      return t("group_allow_pin", "设置了{{text}}可以标记或取消重要消息", allowed);
    }
    case ChatUpdateType.GROUP_ALLOW_ANNOUNCEMENT: {
      const allowed = by(groupInfo.groupAllowAnnouncement);
      return t("group_allow_announcement", "设置了{{text}}可以添加群公告", allowed);
    }
    case ChatUpdateType.GROUP_ALLOW_ADD_MEMBER_ADD_SHARE: {
      const allowed = by(groupInfo.groupAllowAddMemberAndShare);
      return t("group_allow_add_member_and_share", "设置了{{text}}可以添加成员、分享群", allowed);
    }
    case ChatUpdateType.GROUP_ALLOW_MENTION_ALL: {
      const allowed = by(groupInfo.groupAllowMentionAll);
      return t("group_allow_mention_all", "设置了{{text}}可以@所有人", allowed);
    }
    case ChatUpdateType.GROUP_ALLOW_SEND_MSG: {
      const allowed = by(groupInfo.groupAllowSendMsg);
      return t("group_allow_send_msg", "设置了{{text}}可以发送消息", allowed);
    }
    case ChatUpdateType.GROUP_ALLOW_PRIVATE_CHAT: {
      const allowed = by(groupInfo.groupAllowPrivateChat);
      return t("group_allow_private_chat", "设置了{{text}}可以通过群内私聊", allowed);
    }
    case ChatUpdateType.GROUP_ALLOW_SCREENSHOT: {
      const allowed = by(groupInfo.groupAllowScreenshot);
      return t("group_allow_screenshot", "设置了{{text}}可以在群内截屏", allowed);
    }
    // An update type without a case ends in an error, so a new one needs its own case before it
    // can be shown.
    default:
      return unrecognized();
  }
}

function rolePhrase(allowed: dto.GroupAllowType): string {
  const t = translator("common.msg_render.chat_update_notify");
  if (allowed === GroupAllowType.GROUP_ALLOW_ALL) return t("group_member_role.all", "所有成员");
  // Tested before the admin phrase is returned, so that a role that is neither of the two isn't
  // passed off as "admins only".
  if (allowed !== GroupAllowType.GROUP_ALLOW_ADMIN) return unrecognized();
  return t("group_member_role.admin", "仅群主和管理员");
}

/**
 * Has a third value, nobody, that the roles lack, which is why the two aren't one function.
 */
function scopePhrase(notified: dto.GroupNotifyType): string {
  const t = translator("common.msg_render.chat_update_notify");
  switch (notified) {
    case GroupNotifyType.GROUP_NOTIFY_ALL:
      return t("group_member_notify.all", "所有成员可见");
    case GroupNotifyType.GROUP_NOTIFY_ADMIN:
      return t("group_member_notify.admin", "仅群主和管理员可见");
    case GroupNotifyType.GROUP_NOTIFY_NOBODY:
      return t("group_member_notify.nobody", "所有成员不可见");
    default:
      return unrecognized();
  }
}

/** How much a new member may read of what was written before: "…可以查看 3 天内的". */
export function historyPhrase({ isDuration, value }: History, twelveHour: boolean): string {
  const t = translator("common.msg_render.chat_update_notify");
  // Zero has two meanings, so this must come before the switch: without isDuration it means no
  // limit at all, while a duration of zero means that nothing may be read.
  if (!isDuration && value === 0n) return t("all_history", "可以查看全部的");
  // Gives the value for a duration and false otherwise. False equals none of the bigint cases, so
  // a point in time goes to the default even if its number matched one of them. A duration of
  // 259200000n is 3 * 86400000n and reads "可以查看 3 天内的".
  switch (isDuration && value) {
    case 0n:
      return t("none_history", "不可查看");
    case 3n * DAY_MS:
      return t("three_days_history", "可以查看 3 天内的");
    case 7n * DAY_MS:
      return t("seven_days_history", "可以查看 7 天内的");
    case 30n * DAY_MS:
      return t("thirty_days_history", "可以查看 30 天内的");
    case 365n * DAY_MS:
      return t("one_year_history", "可以查看 1 年内的");
    default: {
      // A point in time is written out in full, in the reader's 12- or 24-hour form, and history
      // counts from then on.
      const time = formatTimestamp(value, { twelveHour }).full;
      return t("custom_history", "可以查看 {{time}} 以后的", { variables: { time } });
    }
  }
}

/** A newer server may say what this version can't. */
export function unrecognized(): never {
  throw new Error("UNRECOGNIZED");
}
