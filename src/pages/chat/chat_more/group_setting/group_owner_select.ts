/*
 * Picks one successor from a group's admins and members, asks for confirmation and performs the
 * action that the caller builds from the chosen id. The caller decides what handing over means, so
 * the same dialog can serve a plain transfer or a transfer that also leaves the group. The outcome
 * travels through a local flag, since the selector's callback and the function that awaits it are
 * separate.
 */
import { translator } from "~/base/text";
import { performAndTell } from "~/common/perform_and_tell";
import * as dto from "~/dto";
import { userDisplayName } from "~/store/entries/display_name";
import { getChat, getUser } from "~/store/entries/lookup";
import type { Action } from "~/store/event_bus";
import { currentState } from "~/store/store";
import { selectGroupMembers } from "~/widgets/lm_chat_selector/select_group_members";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";

const t = translator("pages.chat.chat_more.group_setting");

/** Lets the owner choose who follows, and hands the group over by this action. Gives whether that is done. */
export async function groupOwnerSelect(
  chatId: string,
  handOver: (newOwnerId: string) => Action,
): Promise<boolean> {
  const title = t("transfer_group_owner", "转让群主");
  const options = {
    chatId,
    groupRoleList: [dto.GroupRole.ADMIN, dto.GroupRole.MEMBER],
    maxCount: 1,
    title,
    emptyText: t("select.empty", "未找到满足搜索条件的群成员"),
  };
  // Stays false when the selector is left without a choice, the dialog is declined or the action
  // fails.
  let isDone = false;
  await selectGroupMembers(options, async ([newOwnerId = ""]) => {
    // Read after the choice, so the dialog names the person as the store knows them at that
    // moment.
    const state = currentState();
    const username = userDisplayName(getUser(state, newOwnerId), getChat(state, chatId));
    const isSure = await showConfirmDialog({
      title,
      content: t(
        "transfer_group_owner_tips",
        "是否确定将群主转让给 {{username}} ? 该操作将无法恢复！",
        { variables: { username } },
      ),
    });
    if (!isSure) return false;
    const failed = t("transfer_group_owner.failed", "转让群主失败");
    isDone = (await performAndTell(handOver(newOwnerId), { failed })).ok;
    return isDone;
  });
  return isDone;
}
