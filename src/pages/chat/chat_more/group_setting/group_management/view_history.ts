/** How much of what was said before a new member of a group can read. */

import { translator } from "~/base/text";
import { formatTimestamp } from "~/base/time_format";
import * as dto from "~/dto";

export type ViewHistory = dto.ChatInfo_GroupInfo_GroupNewMemberViewHistory;

const t = translator(
  "pages.chat.chat_more.group_setting.group_setting_management_enter.new_member_view_history",
);

const DAY_MS = 24 * 60 * 60 * 1000;

/** The usual ones: all of it, or what was said in the days before. */
export function viewHistoryOptions() {
  const lastDays = (days: number, label: string) => ({
    label,
    history: viewHistory(true, days * DAY_MS),
  });
  return [
    { label: t("all", "全部历史消息"), history: viewHistory(false, 0) },
    lastDays(0, t("none", "不可查看历史消息")),
    lastDays(3, t("3d", "3 天内")),
    lastDays(7, t("7d", "7 天内")),
    lastDays(30, t("30d", "30 天内")),
    lastDays(365, t("1y", "1 年内")),
  ];
}

/** In milliseconds: so much before someone joins, or from that moment on. */
export function viewHistory(isDuration: boolean, value: number): ViewHistory {
  return dto.make(dto.ChatInfo_GroupInfo_GroupNewMemberViewHistorySchema, {
    isDuration,
    value: BigInt(value),
  });
}

export function viewHistoryText({ isDuration, value }: ViewHistory, twelveHour: boolean): string {
  const usual = viewHistoryOptions().find(
    ({ history }) => history.isDuration === isDuration && history.value === value,
  );
  if (usual) return usual.label;
  if (isDuration) return customLabel();
  const time = formatTimestamp(value, { twelveHour }).full;
  return t("custom_time_format", "{{time}} 以后", { variables: { time } });
}

export const customLabel = () => t("custom", "自定义时间");
