/*
 * Lists the ways into group management. Three cells only navigate, and the pages they open get the
 * chat by its id. Transferring and disbanding start right here, after a look at whether the
 * current user owns the group, which is followed in the store.
 */
import { nav } from "~/base/nav";
import { showErrorToast, showInfoToast } from "~/base/toast";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { isGroupOwner } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { NavCell } from "~/widgets/cell/NavCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { groupDisband, groupTransfer } from "./group_give_up";

/** The ways to everything by which a group is run. Everybody sees them, and what they may not do tells so. */
export function GroupSettingManagementPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting.group_setting_management");
  const isOwner = useStoreSelector((state) => isGroupOwner(getChat(state, chatId)), [chatId]);
  // The cell stays tappable for everybody, so the check has to be made on the tap. Who is not the
  // owner gets a hint and `groupTransfer` is not started.
  const transfer = () => {
    if (isOwner) void groupTransfer(chatId);
    else showInfoToast(t("owner_transfer_only", "只有群主才能转让"));
  };
  // The same check as for the transfer, but the refusal shows as an error. The question whether
  // one is sure comes later, inside `groupDisband`.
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
