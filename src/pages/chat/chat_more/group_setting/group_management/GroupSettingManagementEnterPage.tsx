/*
 * Shows the settings for joining a group: confirmation, visibility, outside members, readable
 * history and the system messages about joining and leaving. Each cell reads its value from
 * `useGroupSettings` and hands a change back to it, and `lock` turns the cells off for those who
 * don't run the group. The history setting takes a longer path: `viewHistoryChoose` asks in an
 * action sheet, then perhaps in a date picker, and only a finished choice becomes a change.
 */
import { nav } from "~/base/nav";
import type { Translate } from "~/base/text";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { useTranslation } from "~/common/useTranslation";
import { useTwelveHour } from "~/common/useTwelveHour";
import * as dto from "~/dto";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { SwitchCell } from "~/widgets/cell/SwitchCell";
import { dateTimePick } from "~/widgets/date_time/date_time_pick";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { ChoiceCell } from "./ChoiceCell";
import { useGroupSettings } from "./useGroupSettings";
import {
  customLabel,
  type ViewHistory,
  viewHistory,
  viewHistoryOptions,
  viewHistoryText,
} from "./view_history";

/** How people come into a group, and what those who join find there. */
export function GroupSettingManagementEnterPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting.group_setting_management_enter");
  const twelveHour = useTwelveHour();
  // The settings lie in two records, `base` and `info`. A cell must write with the function that
  // belongs to the record it reads, so `base` goes with `baseChange` and `info` with `infoChange`.
  const { base, info, lock, baseChange, infoChange } = useGroupSettings(chatId);
  // Falsy while the settings are not in the store and also when the field is unset. The cell then
  // shows no value, and `viewHistoryText` is not called without a history.
  const hasHistory = info && dto.isSet(info, "groupNewMemberViewHistory");
  const historyChoose = async () => {
    const groupNewMemberViewHistory = await viewHistoryChoose();
    // Undefined means that nothing was chosen, and the setting stays as it is.
    if (groupNewMemberViewHistory) infoChange({ groupNewMemberViewHistory });
  };
  const notifyLabels = notifyLabelsIn(t);
  return (
    <PageNavBar title={t("title", "进群管理")} safeArea>
      <CellGroup>
        <SwitchCell
          title={t("join_confirm", "进群确认")}
          subtitle={t("join_confirm.hint", "启用后，新成员进群需要群主或管理员确认。")}
          isOn={base?.groupJoinConfirm ?? false}
          onChanged={(groupJoinConfirm) => baseChange({ groupJoinConfirm })}
          {...lock}
        />
        {!lock.disabled && (
          <ListCell
            title={t("join_group_request_list", "查看进群申请")}
            onTap={() => nav.push("/chat/joinGroupRequestList", { chatId })}
          />
        )}
      </CellGroup>
      <CellGroup>
        <SwitchCell
          title={t("is_public", "设为公开群")}
          subtitle={t(
            "is_public.hint",
            "启用后，组织内所有人员可以通过搜索加入本群。无论是否设置该选项，外部都无法搜索到本群。",
          )}
          isOn={base?.groupIsPublic ?? false}
          onChanged={(groupIsPublic) => baseChange({ groupIsPublic })}
          {...lock}
        />
        <SwitchCell
          title={t("allow_external_member", "允许加入外部组织用户")}
          subtitle={t(
            "allow_external_member.hint",
            "启用后，外部组织的用户能被“添加群成员”的方式邀请入群。",
          )}
          isOn={info?.groupAllowExternalMember ?? false}
          onChanged={(groupAllowExternalMember) => infoChange({ groupAllowExternalMember })}
          {...lock}
        />
      </CellGroup>
      <CellGroup>
        <ListCell
          title={t("new_member_view_history", "新成员可以查看历史消息")}
          value={hasHistory && viewHistoryText(info.groupNewMemberViewHistory, twelveHour)}
          valueMaxLines={2}
          onTap={lock.disabled ? lock.onDisabledTap : historyChoose}
        />
        <ChoiceCell
          title={t("member_join_notify", "新成员进群的系统消息")}
          labels={notifyLabels}
          value={info?.groupMemberJoinNotify}
          onChosen={(groupMemberJoinNotify) => infoChange({ groupMemberJoinNotify })}
          {...lock}
        />
        <ChoiceCell
          title={t("member_quit_notify", "群成员退群的系统消息")}
          labels={notifyLabels}
          value={info?.groupMemberQuitNotify}
          onChosen={(groupMemberQuitNotify) => infoChange({ groupMemberQuitNotify })}
          {...lock}
        />
      </CellGroup>
    </PageNavBar>
  );
}

/** By the numbers of `GroupNotifyType`. */
function notifyLabelsIn(t: Translate): string[] {
  // The place in the list carries the meaning, so these must keep their order. Both the join and
  // the quit cell use the same three.
  return [
    t("group_member_notify.all", "所有成员可见"),
    t("group_member_notify.admin", "仅群主和管理员可见"),
    t("group_member_notify.nobody", "所有成员不可见"),
  ];
}

/**
 * Resolves to the history chosen, or to undefined if either step is left without a usable choice.
 */
async function viewHistoryChoose() {
  const options = viewHistoryOptions().map(({ label, history }) => ({
    label,
    // The sheet resolves to what `onTap` returns, so tapping "7 天内" gives a history with
    // `isDuration` true and a value of 604800000 milliseconds.
    onTap: () => history,
  }));
  // A marker in place of a history, since the moment is not known until the picker has been
  // answered.
  const custom = { label: customLabel(), onTap: () => "custom" as const };
  const choice = await showActionSheet<ViewHistory | "custom">([...options, custom]);
  // Covers a usual option and also a sheet closed without a choice. Only the marker goes on to the
  // picker.
  if (choice !== "custom") return choice;
  // The picked time becomes a fixed moment, hence `false` for `isDuration`: history is readable
  // from then on, whenever someone joins.
  const begin = await dateTimePick({ title: customLabel(), tense: "past" });
  // What was said before 1970 is nothing, and 0 would mean all.
  return begin && begin.getTime() > 0 ? viewHistory(false, begin.getTime()) : undefined;
}
