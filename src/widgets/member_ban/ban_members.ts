/*
 * Bans members of a group from writing and lifts such bans. Both ways build a
 * `GroupMemberBanAction` and send it through `banSend`, which passes on the text for success and
 * returns whether it worked. A ban first asks for its length, and an action without a `ban` value
 * is what lifts one.
 */
import { type BanValue, GroupMemberBanAction } from "~/actions/groups/member_ban";
import { translator } from "~/base/text";
import { performAndTell } from "~/common/perform_and_tell";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { dateTimePick } from "~/widgets/date_time/date_time_pick";

const t = translator("pages.user_card.setting.user_card_setting");

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;

/** Asks for how long, and keeps these members from writing in the group. True once it is so. */
export async function banMembers(chatId: string, userIds: readonly string[]): Promise<boolean> {
  const ban = await banValueChoose();
  // Leaving the sheet or the date picker gives no value. It must end here, because an action sent
  // without `ban` would lift the ban instead of setting it.
  if (!ban) return false;
  const done = t("ban_user.update_success", "禁言成功");
  return banSend(new GroupMemberBanAction({ chatId, userIds, ban }), done);
}

/** Lets them write again. */
export function unbanMembers(chatId: string, userIds: readonly string[]): Promise<boolean> {
  const done = t("unban_user.update_success", "解除禁言成功");
  return banSend(new GroupMemberBanAction({ chatId, userIds }), done);
}

async function banSend(action: GroupMemberBanAction, done: string): Promise<boolean> {
  return (await performAndTell(action, { done })).ok;
}

async function banValueChoose(): Promise<BanValue | undefined> {
  const lasting = (label: string, ms: number) => ({
    label,
    // A length in milliseconds, counted as a duration: 10 minutes become 600000n.
    onTap: () => ({ isDuration: true, value: BigInt(ms) }),
  });
  const choice = await showActionSheet<BanValue | "custom">([
    lasting(t("ten_minutes", "10 分钟"), 10 * MINUTE_MS),
    lasting(t("one_hour", "1 小时"), HOUR_MS),
    lasting(t("twelve_hours", "12 小时"), 12 * HOUR_MS),
    lasting(t("one_day", "1 天"), 24 * HOUR_MS),
    { label: t("custom", "自定义"), onTap: () => "custom" },
    { label: t("permanent", "永久"), onTap: () => ({ isDuration: false, value: 0n }) },
  ]);
  // The fixed lengths and the permanent ban are finished values by now, and a sheet left without a
  // choice passes through as undefined. Only "custom" needs a second question.
  if (choice !== "custom") return choice;
  const end = await dateTimePick({ title: t("banned_until", "禁言至"), tense: "future" });
  // Here the value is a point in time, in milliseconds since the epoch, so `isDuration` has to be
  // false. The permanent ban has the same form with 0n.
  return end && { isDuration: false, value: BigInt(end.getTime()) };
}
