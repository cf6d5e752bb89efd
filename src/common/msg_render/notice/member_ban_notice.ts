/*
 * Builds the markup sentence for a group ban or for lifting one: operator, prefix, members, then a
 * suffix that depends on the ban. The suffix is picked in a fixed order: lifted, for a length of
 * time, permanent, until a moment. Lengths of time go through a helper that words milliseconds and
 * leaves out units that are zero.
 */
import { translate, translator } from "~/base/text";
import { formatTimestamp } from "~/base/time_format";
import { userListToken, userToken } from "~/base/token";
import type * as dto from "~/dto";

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
  // Only bans without isDuration get here, so the value is a moment, and zero or less stands for
  // no end.
  if (value <= 0n) return t("group_member_ban_suffix_ban_permanently", "永久禁言");
  const time = formatTimestamp(value, { dateOnly: true, withTime: true, twelveHour }).short;
  return `${t("group_member_ban_suffix_ban_timestamp", "禁言至")} ${time}`;
}

/** "1 天 2 时". */
export function banDurationText(ms: number): string {
  // Parts of a second are cut off and negative input becomes 0, so 999 leaves no parts and gives
  // an empty text.
  const seconds = Math.max(0, Math.trunc(ms / 1000));
  const minutes = Math.trunc(seconds / 60);
  const hours = Math.trunc(minutes / 60);
  const days = Math.trunc(hours / 24);
  // Each unit keeps what the next larger one leaves over: 90,061,000 ms is 90,061 s, 1501 min, 25
  // h and 1 day, so the hours are 25 % 24 = 1 and the minutes 1501 % 60 = 1.
  const parts = [
    days > 0 && translate("common.duration_format.day", "{{count}} 天", { count: days }),
    hours % 24 > 0 &&
      translate("common.duration_format.hour", "{{count}} 时", { count: hours % 24 }),
    minutes % 60 > 0 &&
      translate("common.duration_format.minute", "{{count}} 分", { count: minutes % 60 }),
    seconds % 60 > 0 &&
      translate("common.duration_format.second", "{{count}} 秒", { count: seconds % 60 }),
  ];
  return parts.filter(Boolean).join(" ");
}
