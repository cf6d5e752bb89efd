/*
 * Builds the markup strings for a group's creation, for members leaving, and for changes of
 * managers and owner. Each function takes one kind of notice and sets user tokens between
 * translated words, so names are filled in later, when the markup is shown. A quit source without
 * a case throws through unrecognized, and callers must be ready for that.
 */
import { translator } from "~/base/text";
import { userListToken, userToken } from "~/base/token";
import * as dto from "~/dto";
import { unrecognized } from "./group_settings_notice";

const { GroupQuitSource } = dto;

export function groupCreateNotice({ operatorId }: dto.MsgGroupCreateNotify): string {
  const t = translator("common.msg_render.group_create_notify");
  return `${userToken(operatorId)} ${t("create_group.body", "发起群聊")}`;
}

export function groupMemberQuitNotice(notice: dto.MsgGroupMemberQuit): string {
  const t = translator("common.msg_render.group_member_quit");
  const operator = userToken(notice.operatorId);
  const users = userListToken(notice.userIdList);

  switch (notice.source) {
    case GroupQuitSource.BY_REMOVE:
      return `${operator} ${t("quit.begin", "将")} ${users} ${t("quit.end", "移出群聊")}`;
    // The one who leaves is the operator, so the list of users isn't read. With isTransfer the
    // sentence also names the new owner.
    case GroupQuitSource.BY_SELF: {
      if (!notice.isTransfer) return `${operator} ${t("self_quit.inline", "退出群聊")}`;
      const begin = t("self_transfer_quit_prefix", "将群主转让给");
      const end = t("self_transfer_quit_suffix", "并退出群聊");
      return `${operator} ${begin} ${userToken(notice.newOwnerId)} ${end}`;
    }
    // No operator is named, and the ending shares its key with a member's own leaving, so a change
    // to that text shows in both.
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
  // Adding and removing have their own keys for both halves, though the first half reads the same
  // in Chinese; another language can word them apart.
  return notice.isRemove
    ? `${operator} ${t("manager_update_prefix_remove", "将")} ${users} ${t("manager_update_suffix_remove", "从群管理员中移除")}`
    : `${operator} ${t("manager_update_prefix_add", "将")} ${users} ${t("manager_update_suffix_add", "添加为群管理员")}`;
}

/**
 * The operator is the owner who hands the group over, and the order of the two tokens carries that
 * meaning.
 */
export function groupTransferNotice(notice: dto.MsgGroupTransferNotify): string {
  const t = translator("common.msg_render.group_transfer_notify");
  const what = t("group_transfer", "将群主转让给");
  return `${userToken(notice.operatorId)} ${what} ${userToken(notice.newOwnerId)}`;
}
