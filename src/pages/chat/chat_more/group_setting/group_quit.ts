/*
 * Takes a member out of a group by one of three ways, chosen by ownership and member count. Who is
 * not the owner confirms and leaves, an owner who is alone confirms that the group is disbanded,
 * and any other owner first picks between naming a successor and simply quitting. All ways end in
 * GroupLeaveAction, with a new owner's id in the case of a successor.
 */
import { GroupLeaveAction } from "~/actions/groups/group_members";
import { translator } from "~/base/text";
import { performAndTell } from "~/common/perform_and_tell";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { isGroupOwner } from "~/store/entries/chat_predicates";
import { chatDisplayName } from "~/store/entries/display_name";
import { getChat } from "~/store/entries/lookup";
import { currentState } from "~/store/store";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import { groupOwnerSelect } from "./group_owner_select";

const t = translator("pages.chat.chat_more.group_setting");

/**
 * Leaves a group, once the member is sure. The owner may name who follows; who is alone there takes the
 * group along. That it is over shows once the server tells of it.
 */
export async function groupQuit(chatId: string): Promise<void> {
  const chat = getChat(currentState(), chatId);
  // A missing count becomes 0n and is treated like a group of one.
  const memberCount = chat?.group?.groupMemberCount ?? 0n;
  if (!isGroupOwner(chat)) await quitConfirm(chatId);
  else if (memberCount <= 1n) await disbandConfirm(chatId);
  else {
    // Each onTap returns a function instead of running it, so the sheet's result is the next step
    // and its dialog opens after the choice is made. The hint has no onTap, and a sheet left
    // without a choice yields nothing to call.
    const choice = await showActionSheet([
      {
        label: t("confirm_quit_owner.hint", "你是群主，建议退出前将群主转移给其他群成员。"),
        tone: "quiet",
      },
      { label: t("transfer", "转让群主"), onTap: () => ownerFollow },
      { label: t("confirm_quit", "退出群聊"), tone: "danger", onTap: () => quitConfirm },
    ]);
    await choice?.(chatId);
  }
}

async function quitConfirm(chatId: string): Promise<void> {
  const state = currentState();
  const groupName = chatDisplayName(state, getChat(state, chatId), { ignoreRemark: true });
  const isSure = await showConfirmDialog({
    title: t("confirm_quit", "退出群聊"),
    content: t(
      "confirm_quit.hint",
      "确认退出“{{groupName}}”吗？\n退出后将无法查看历史记录且不会再收到此群组的消息",
      { variables: { groupName } },
    ),
  });
  if (isSure) await leave(chatId);
}

async function disbandConfirm(chatId: string): Promise<void> {
  const isSure = await showConfirmDialog({
    title: t("confirm_quit_disband", "退出并解散群聊"),
    content: t(
      "confirm_quit_disband_info.hint",
      "群聊没有其它群成员，退出群聊将解散本群，你将无法查看聊天记录",
    ),
    confirmText: t("quit_disband.button", "退出并解散"),
  });
  if (isSure) await leave(chatId);
}

/**
 * Quitting and disbanding send the same request; they differ in the dialog before it. Just the
 * failure text is passed on.
 */
async function leave(chatId: string): Promise<void> {
  const failed = t("leave.error", "退出群聊失败");
  await performAndTell(new GroupLeaveAction({ chatId }), { failed });
}

async function ownerFollow(chatId: string): Promise<void> {
  // Handing over and leaving are a single request, so there is no state in between where the group
  // has a new owner and the old one is still inside.
  await groupOwnerSelect(chatId, (newOwnerId) => new GroupLeaveAction({ chatId, newOwnerId }));
}
