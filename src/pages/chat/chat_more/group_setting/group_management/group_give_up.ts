/** The ways in which an owner gives a group up. */
import { GroupDisbandAction, GroupTransferAction } from "~/actions/groups/group_management";
import { translator } from "~/base/text";
import { showSuccessToast } from "~/base/toast";
import { performAndTell } from "~/common/perform_and_tell";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { groupOwnerSelect } from "~/pages/chat/chat_more/group_setting/group_owner_select";

const t = translator("pages.chat.chat_more.group_setting.group_setting_management");

/**
 * `groupOwnerSelect` gets a function instead of a finished action, because the new owner's id is
 * known only after the choice.
 */
export async function groupTransfer(chatId: string): Promise<void> {
  const isDone = await groupOwnerSelect(
    chatId,
    (newOwnerId) => new GroupTransferAction({ chatId, newOwnerId }),
  );
  // Without a truthy result nothing is said here.
  if (isDone) showSuccessToast(t("transfer_group_owner.success", "转让群主成功"));
}

/** That it is over shows once the server tells of it. */
export async function groupDisband(chatId: string): Promise<void> {
  // The first entry has no `onTap` and only warns. The sheet gives true for the second alone, so
  // closing it ends in the return below.
  const isSure = await showActionSheet([
    {
      label: t("confirm_disband_info.hint", "解散会移除所有群成员，并且无法再查看历史消息"),
      tone: "quiet",
    },
    { label: t("disband.button", "解散"), tone: "danger", onTap: () => true },
  ]);
  if (!isSure) return;
  const failed = t("disband.failed", "解散群聊失败");
  // Only a text for failure is passed along.
  await performAndTell(new GroupDisbandAction({ chatId }), { failed });
}
