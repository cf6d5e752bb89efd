/*
 * Shows what members may do as one switch for aliases, a way to the ban settings and a row of
 * choices made from a table. `permissionsIn` pairs the name of each setting with its title, and
 * the page turns each pair into a cell that reads and writes the field of that name. Reading and
 * writing go through `useGroupSettings`, whose `lock` is spread into the cells that change
 * something.
 */
import { nav } from "~/base/nav";
import type { Translate } from "~/base/text";
import { useTranslation } from "~/common/useTranslation";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { SwitchCell } from "~/widgets/cell/SwitchCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { allowLabels } from "./allow_labels";
import { ChoiceCell } from "./ChoiceCell";
import { useGroupSettings } from "./useGroupSettings";

/** What the members of a group may do there. */
export function GroupSettingManagementPermissionPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation(
    "pages.chat.chat_more.group_setting.group_setting_management_permission",
  );
  const { base, info, lock, baseChange, infoChange } = useGroupSettings(chatId);
  // One list of labels serves all the choices below, so each of those settings must count its
  // values in the same way.
  const labels = allowLabels();
  return (
    <PageNavBar title={t("title", "成员操作权限")} safeArea>
      <CellGroup>
        <SwitchCell
          title={t("allow_custom_alias", "允许自定义昵称")}
          subtitle={t(
            "allow_custom_alias.hint",
            "启用后，成员可以修改自己在群内的显示名称。禁用后将显示原始名称。",
          )}
          isOn={base?.groupAllowCustomAlias ?? false}
          onChanged={(groupAllowCustomAlias) => baseChange({ groupAllowCustomAlias })}
          {...lock}
        />
      </CellGroup>
      <CellGroup>
        <ListCell
          title={t("member_ban_setting", "禁言设置")}
          onTap={() =>
            nav.push("/chat/groupSetting/managementPermission/groupMemberBan", { chatId })
          }
        />
      </CellGroup>
      <CellGroup>
        {permissionsIn(t).map(([name, title]) => (
          <ChoiceCell
            key={name}
            title={title}
            labels={labels}
            value={info?.[name]}
            onChosen={(allowed) => infoChange({ [name]: allowed })}
            {...lock}
          />
        ))}
      </CellGroup>
    </PageNavBar>
  );
}

/**
 * To add a permission, add a pair here. The name must be a field of `info`, since it is used for
 * the value, for the change and as the key: a choice for `groupAllowPin` hands on a change with
 * that field alone.
 */
function permissionsIn(t: Translate) {
  // `as const` keeps the names as literal types. As plain strings they could not index `info` in a
  // way that type-checks.
  return [
    ["groupAllowUpdateBaseInfo", t("allow_update_base_info", "谁可以修改群名称、群头像")],
    ["groupAllowAnnouncement", t("allow_announcement", "谁可以添加群公告")],
    ["groupAllowPin", t("allow_pin", "谁可以标记或取消重要消息")],
    ["groupAllowAddMemberAndShare", t("allow_add_member_and_share", "谁可以添加成员、 分享群")],
    ["groupAllowMentionAll", t("allow_mention_all", "谁可以@所有人")],
    ["groupAllowPrivateChat", t("allow_private_chat", "谁可以通过群内私聊")],
    ["groupAllowScreenshot", t("allow_screenshot", "谁可以截屏")],
  ] as const;
}
