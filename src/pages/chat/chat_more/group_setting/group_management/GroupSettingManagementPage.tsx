import { GroupDisbandAction, GroupTransferAction } from "~/actions/groups/group_management";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { showErrorToast, showInfoToast, showSuccessToast } from "~/base/toast";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { groupOwnerSelect } from "~/pages/chat/chat_more/group_setting/group_owner_select";
import { isGroupOwner } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import { perform } from "~/store/store";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { NavCell } from "~/widgets/cell/NavCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";

/** The ways to everything by which a group is run. Everybody sees them, and what they may not do tells so. */
export function GroupSettingManagementPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting.group_setting_management");
  const isOwner = useStoreSelector((state) => isGroupOwner(getChat(state, chatId)), [chatId]);
  const transfer = () => {
    if (isOwner) void groupTransfer(chatId);
    else showInfoToast(t("owner_transfer_only", "只有群主才能转让"));
  };
  const disband = () => {
    if (isOwner) void groupDisband(chatId);
    else showErrorToast(t("common.no_permission", "无权限"));
  };
  return (
    <PageNavBar title={t("title", "群管理")} safeArea>
      <CellGroup>
        <ListCell
          title={t("manager", "管理员")}
          onTap={() => nav.push("/chat/groupSetting/manager", { chatId })}
        />
        <ListCell
          title={t("enter_management", "进群管理")}
          onTap={() => nav.push("/chat/groupSetting/managementEnter", { chatId })}
        />
        <ListCell
          title={t("permission_management", "成员操作权限管理")}
          onTap={() => nav.push("/chat/groupSetting/managementPermission", { chatId })}
        />
        <ListCell title={t("transfer_group_owner", "转让群主")} onTap={transfer} />
      </CellGroup>
      <CellGroup>
        <NavCell title={t("disband_group", "解散本群")} tone="danger" onTap={disband} />
      </CellGroup>
    </PageNavBar>
  );
}

const t = translator("pages.chat.chat_more.group_setting.group_setting_management");

async function groupTransfer(chatId: string): Promise<void> {
  const isDone = await groupOwnerSelect(
    chatId,
    (newOwnerId) => new GroupTransferAction({ chatId, newOwnerId }),
  );
  if (isDone) showSuccessToast(t("transfer_group_owner.success", "转让群主成功"));
}

/** That it is over shows once the server tells of it. */
async function groupDisband(chatId: string): Promise<void> {
  const isSure = await showActionSheet([
    {
      label: t("confirm_disband_info.hint", "解散会移除所有群成员，并且无法再查看历史消息"),
      tone: "quiet",
    },
    { label: t("disband.button", "解散"), tone: "danger", onTap: () => true },
  ]);
  if (!isSure) return;
  const { ok, reason } = await perform(new GroupDisbandAction({ chatId }));
  if (!ok) showErrorToast(reason ?? t("disband.failed", "解散群聊失败"));
}
