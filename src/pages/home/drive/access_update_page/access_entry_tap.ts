/*
 * Decides who may change an access entry and runs the menu for doing so. A tap leads to an action
 * sheet or to a toast with the reason. Choosing a level sends the update directly, while transfer
 * and removal ask first. All of these end in one update action that carries the same entry with
 * another level.
 */
import { DriveAccessUpdateAction } from "~/actions/drive/drive_access";
import { translator } from "~/base/text";
import { showErrorToast, showInfoToast } from "~/base/toast";
import { whileLoading } from "~/base/while_loading";
import { accessLevelText } from "~/common/access_level";
import { performAndTell } from "~/common/perform_and_tell";
import { type ActionSheetEntry, showActionSheet } from "~/common/sheet/action_sheet";
import * as dto from "~/dto";
import { userBaseLocalizedName } from "~/store/entries/display_name";
import { getUser } from "~/store/entries/lookup";
import { currentState } from "~/store/store";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";

const {
  DRIVE_ACCESS_NONE: NONE,
  DRIVE_ACCESS_READ: READ,
  DRIVE_ACCESS_WRITE: WRITE,
  DRIVE_ACCESS_MANAGE: MANAGE,
  DRIVE_ACCESS_OWNER: OWNER,
} = dto.DriveAccess;

const t = translator("pages.home.drive.access_update_page.widgets.share_manage_item");

/** The owner decides about everybody else, a manager about those who manage nothing. */
export function canChangeAccess(
  { userAccess }: Pick<dto.DriveNode, "userAccess">,
  { access }: Pick<dto.DriveNodeAccess, "access">,
): boolean {
  // Relies on the levels being numbered in rising order. A manager may change WRITE but not
  // another MANAGE; an owner may change MANAGE but not the OWNER entry; someone with WRITE fails
  // the first test whatever the entry.
  return userAccess >= MANAGE && access < userAccess;
}

/** Lets the member change what someone may do with the node, or says why they can't. */
export function accessEntryTap(node: dto.DriveNode, entry: dto.DriveNodeAccess): void {
  // An owner gets past this test for lower levels, so the toast about transferring ownership comes
  // up for an entry at OWNER.
  if (canChangeAccess(node, entry)) void showActionSheet(levelMenu(node, entry));
  else if (node.userAccess === OWNER) {
    showInfoToast(t("cannot_change_access", "无法更改权限，请选择成员转移所有权"));
  } else showInfoToast(t("no_change_access", "无更改权限"));
}

function levelMenu(node: dto.DriveNode, entry: dto.DriveNodeAccess): ActionSheetEntry[] {
  // Removal and transfer go through here too, as the levels NONE and OWNER.
  const change = (access: dto.DriveAccess) => accessUpdate(node, dto.change(entry, { access }));
  const levels = [MANAGE, WRITE, READ].map((level): ActionSheetEntry => {
    const label = accessLevelText(level);
    // The current level is checked and has no onTap, so picking it sends no update.
    if (level === entry.access) return { label, tone: "primary", checked: true };
    return { label, onTap: () => void change(level) };
  });
  // Ownership can go to a user, not to a department or group, and just the owner is offered the
  // transfer.
  const isForUser = entry.type === dto.DriveAccessSubjectType.USER;
  const transfer = async () => {
    // The question names the new owner. Without a name in the store the transfer stops here,
    // before anything is asked or sent.
    const userName = userBaseLocalizedName(getUser(currentState(), entry.id)?.userBase);
    if (!userName) return showErrorToast(t("transfer_owner_failed", "转移所有权失败！"));
    const isSure = await showConfirmDialog({
      title: t("transfer_owner", "转移所有权"),
      content: t(
        "confirm_transfer_owner",
        "所有权转移后，你将不再是此文件夹的所有者! 是否将所有权转移给 {{userName}} ?",
        { variables: { userName } },
      ),
    });
    if (isSure) await change(OWNER);
  };
  const remove = async () => {
    const isSure = await showConfirmDialog({
      title: t("remove_access", "移除权限"),
      content: t("confirm_remove_access", "是否确定将权限移除？"),
    });
    if (isSure) await change(NONE);
  };
  return [
    ...levels,
    ...(node.userAccess === OWNER && isForUser
      ? [{ label: t("transfer_owner", "转移所有权"), onTap: () => void transfer() }]
      : []),
    { label: t("common.remove", "移除"), tone: "danger", onTap: () => void remove() },
  ];
}

/**
 * Doesn't check rights itself: it is reached through the menu, which opens after canChangeAccess
 * has agreed.
 */
async function accessUpdate(node: dto.DriveNode, entry: dto.DriveNodeAccess): Promise<void> {
  const update = performAndTell(new DriveAccessUpdateAction({ node, entry }), {
    done: t("access_update_success", "权限修改成功"),
    failed: t("access_update_failed", "权限修改失败"),
  });
  await whileLoading(update);
}
