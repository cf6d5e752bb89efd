/*
 * Takes back invitations to a group, starting from the notice that announced them.
 * `revokeOptionsOpen` fetches what may be revoked and either goes on to `joinRevoke` at once or
 * opens the page for choosing, which calls `joinRevoke` for each choice.
 */
import { JoinRevokeAction, JoinRevokeOptionsGetAction } from "~/actions/groups/group_join";
import { latestTap } from "~/base/latest_tap";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { performAndTell } from "~/common/perform_and_tell";
import type * as dto from "~/dto";
import { perform } from "~/store/store";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";

export interface JoinNotice {
  readonly chatId: string;
  readonly msgId: string;
}

const t = translator("common.msg_render.group_member_join");

/** Asks what may be taken back. Of several invitations the member chooses on a page. */
export async function revokeOptionsOpen(notice: JoinNotice): Promise<void> {
  // Taken before the wait, so that it can tell afterwards whether this tap still counts. If not,
  // neither a message nor a page appears.
  const isWanted = latestTap();
  const { ok, value } = await perform(new JoinRevokeOptionsGetAction(notice));
  if (!isWanted()) return;
  if (!ok) return showErrorToast(t("revoke-option-get.failed", "获取撤销信息失败"));
  const [option, ...others] = value;
  if (!option) {
    return showErrorToast(t("members_not_exist", "这些成员已不在群内或没有权限"));
  }
  // A single option goes straight to the confirmation. With three, `others` holds two, and the
  // page is given all three through `value`.
  if (others.length === 0) await joinRevoke(notice, option);
  else nav.push("/chat/groupMemberJoinRevoke", { notice, optionList: value });
}

/** True once they are out of the group. */
export async function joinRevoke(
  notice: JoinNotice,
  option: dto.GroupMemberJoinRevokeOption,
): Promise<boolean> {
  const isConfirmed = await showConfirmDialog({
    title: t("confirm_revoke", "撤销确认"),
    content: t("confirm_revoke.hint", "确定撤销邀请吗?"),
    confirmText: t("common.revoke", "撤销"),
  });
  if (!isConfirmed) return false;
  const { ok } = await performAndTell(new JoinRevokeAction({ ...notice, option }), {
    done: t("revoke.success", "撤销成功"),
    failed: t("revoke.failed", "撤销失败"),
  });
  // A refusal and a failure both come back as false, so the caller keeps the option in its list.
  return ok;
}
