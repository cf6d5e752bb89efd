import { translate, translator } from "~/base/text";
import { formatTimestamp } from "~/base/time_format";
import { chatToken, departmentToken, userListToken, userToken } from "~/base/token";
import * as dto from "~/dto";
import { joinedUserIds } from "~/store/messages/msg_kinds";
import { historyPhrase, unrecognized } from "./group_settings_notice";

const { GroupJoinSource, GroupQuitSource } = dto;

const listed = (tokens: readonly string[]) => tokens.join(translate("common.pause_mark", "、"));

export function groupCreateNotice({ operatorId }: dto.MsgGroupCreateNotify): string {
  const t = translator("common.msg_render.group_create_notify");
  return `${userToken(operatorId)} ${t("create_group.body", "发起群聊")}`;
}

/** Who invited others reads of the groups and departments they chose, everyone else of the people. */
export function groupMemberJoinNotice(
  notice: dto.MsgGroupMemberJoin,
  profileId: string,
  twelveHour: boolean,
): string {
  const t = translator("common.msg_render.group_member_join");
  const operator = userToken(notice.operatorId);
  const who =
    notice.operatorId === profileId ? inviteesText(notice) : userListToken(joinedUserIds(notice));
  const variables = { text: historyPhrase(notice.groupNewMemberViewHistory, twelveHour) };
  const history = { variables };

  switch (notice.source) {
    case GroupJoinSource.GROUP_JOIN_BY_ADD: {
      const end = t("by_add.2", "加入群聊，新成员{{text}}历史消息", history);
      return `${operator} ${t("by_add.1", "邀请")} ${who} ${end}`;
    }
    case GroupJoinSource.GROUP_JOIN_BY_GROUP_CARD: {
      const end = t("by_group_card.2", "分享的群名片加入群聊，新成员{{text}}历史消息", history);
      return `${who} ${t("by_group_card.1", "通过")} ${operator} ${end}`;
    }
    case GroupJoinSource.GROUP_JOIN_BY_SCAN_QR_CODE: {
      const end = t("by_scan_qr_code.2", "分享的群二维码加入群聊，新成员{{text}}历史消息", history);
      return `${who} ${t("by_scan_qr_code.1", "通过")} ${operator} ${end}`;
    }
    case GroupJoinSource.GROUP_JOIN_BY_LINK: {
      const end = t("by_link.2", "分享的群链接加入群聊，新成员{{text}}历史消息", history);
      return `${who} ${t("by_link.1", "通过")} ${operator} ${end}`;
    }
    case GroupJoinSource.GROUP_JOIN_BY_DEPARTMENT_AUTO_JOIN: {
      const end = t("by_department_auto_join.2", "加入群聊，新成员{{text}}历史消息", history);
      return `${t("by_department_auto_join.1", "因部门变更")} ${who} ${end}`;
    }
    case GroupJoinSource.GROUP_JOIN_BY_SEARCH:
      return `${who} ${t("by_search.1", "通过搜索加入群聊，新成员{{text}}历史消息", history)}`;
    default:
      return `${who} ${t("by_fallback.1", "加入群聊，新成员{{text}}历史消息", history)}`;
  }
}

/** People, groups and departments, as someone has chosen them. */
export function inviteesText({
  userIdList,
  chatList,
  departmentList,
}: Pick<dto.MsgGroupMemberJoin, "userIdList" | "chatList" | "departmentList">): string {
  const t = translator("common.msg_render.group_member_join");
  const parts = userIdList.length > 0 ? [userListToken(userIdList)] : [];
  if (chatList.length > 0) {
    const chats = listed(chatList.map(({ chatId }) => chatToken(chatId)));
    parts.push(t("invite.chat_prefix", "群聊 (") + chats + t("invite.chat_suffix", ")"));
  }
  if (departmentList.length > 0) {
    const departments = listed(departmentList.map((item) => departmentToken(item.departmentId)));
    parts.push(
      t("invite.department_prefix", "部门 (") + departments + t("invite.department_suffix", ")"),
    );
  }
  return listed(parts);
}

/** Who took an invitation back reads of what they chose, everyone else of the people. */
export function groupJoinRevokeNotice(
  { operatorId, option, userIdList }: dto.MsgGroupMemberJoinRevokeNotify,
  isSentByMyself: boolean,
): string {
  const t = translator("common.msg_render.group_member_join_revoke_notify");
  const count = userIdList.length;
  const parts = option.userId ? [userListToken(userIdList)] : [];
  if (option.chatId && isSentByMyself) {
    const end = t("group_right", "，共 {{count}} 人)", { count });
    parts.push(t("group_left", "群聊 (") + chatToken(option.chatId) + end);
  }
  if (option.departmentId && isSentByMyself) {
    const end = t("department_right", "，共 {{count}} 人)", { count });
    parts.push(t("department_left", "部门 (") + departmentToken(option.departmentId) + end);
  }
  const who = isSentByMyself ? parts.join("") : userListToken(userIdList);
  const begin = t("revoke.prefix", "撤销了入群申请") + t("common.comma", "，");
  return `${userToken(operatorId)} ${begin}${who} ${t("revoke.suffix", "被移出了群聊")}`;
}

export function groupMemberQuitNotice(notice: dto.MsgGroupMemberQuit): string {
  const t = translator("common.msg_render.group_member_quit");
  const operator = userToken(notice.operatorId);
  const users = userListToken(notice.userIdList);

  switch (notice.source) {
    case GroupQuitSource.BY_REMOVE:
      return `${operator} ${t("quit.begin", "将")} ${users} ${t("quit.end", "移出群聊")}`;
    case GroupQuitSource.BY_SELF: {
      if (!notice.isTransfer) return `${operator} ${t("self_quit.inline", "退出群聊")}`;
      const begin = t("self_transfer_quit_prefix", "将群主转让给");
      const end = t("self_transfer_quit_suffix", "并退出群聊");
      return `${operator} ${begin} ${userToken(notice.newOwnerId)} ${end}`;
    }
    case GroupQuitSource.BY_DEPARTMENT_AUTO_QUIT: {
      const begin = t("department_auto_quit.inline", "因部门变更");
      return `${begin} ${users} ${t("self_quit.inline", "退出群聊")}`;
    }
    case GroupQuitSource.BY_DISBAND:
      return `${operator} ${t("disband_group", "将群聊解散")}`;
    default:
      return unrecognized();
  }
}

export function groupManagerNotice(notice: dto.MsgGroupManagerUpdateNotify): string {
  const t = translator("common.msg_render.group_manager_update_notify");
  const operator = userToken(notice.operatorId);
  const users = userListToken(notice.userIdList);
  return notice.isRemove
    ? `${operator} ${t("manager_update_prefix_remove", "将")} ${users} ${t("manager_update_suffix_remove", "从群管理员中移除")}`
    : `${operator} ${t("manager_update_prefix_add", "将")} ${users} ${t("manager_update_suffix_add", "添加为群管理员")}`;
}

export function groupTransferNotice(notice: dto.MsgGroupTransferNotify): string {
  const t = translator("common.msg_render.group_transfer_notify");
  const what = t("group_transfer", "将群主转让给");
  return `${userToken(notice.operatorId)} ${what} ${userToken(notice.newOwnerId)}`;
}

export function groupMemberBanNotice(
  { operatorId, userIdList, banInfo }: dto.MsgGroupMemberBanNotify,
  twelveHour: boolean,
): string {
  const t = translator("common.msg_render.group_member_ban_notify");
  const prefix = banInfo.isBan
    ? t("group_member_ban_prefix_ban", "将")
    : t("group_member_ban_prefix_unban", "将");
  const users = userListToken(userIdList);
  return `${userToken(operatorId)} ${prefix} ${users} ${banSuffix(banInfo, twelveHour)}`;
}

function banSuffix(
  { isBan, isDuration, value }: dto.GroupMemberBanReq_BanInfo,
  twelveHour: boolean,
): string {
  const t = translator("common.msg_render.group_member_ban_notify");
  if (!isBan) return t("group_member_ban_suffix_unban", "解除禁言");
  if (isDuration) {
    const variables = { time: banDurationText(Number(value)) };
    return t("group_member_ban_suffix_ban_duration", "禁言 {{time}}", { variables });
  }
  if (value <= 0n) return t("group_member_ban_suffix_ban_permanently", "永久禁言");
  const time = formatTimestamp(value, { dateOnly: true, withTime: true, twelveHour }).short;
  return `${t("group_member_ban_suffix_ban_timestamp", "禁言至")} ${time}`;
}

/** "1 天 2 时". */
export function banDurationText(ms: number): string {
  const seconds = Math.max(0, Math.trunc(ms / 1000));
  const count = (unit: number, inNext = Number.POSITIVE_INFINITY) => ({
    count: Math.trunc(seconds / unit) % inNext,
  });
  const [days, hours, minutes, rest] = [
    count(86_400),
    count(3600, 24),
    count(60, 60),
    count(1, 60),
  ];
  return [
    days.count && translate("common.duration_format.day", "{{count}} 天", days),
    hours.count && translate("common.duration_format.hour", "{{count}} 时", hours),
    minutes.count && translate("common.duration_format.minute", "{{count}} 分", minutes),
    rest.count && translate("common.duration_format.second", "{{count}} 秒", rest),
  ]
    .filter(Boolean)
    .join(" ");
}
