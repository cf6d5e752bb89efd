/*
 * Shares one drive node with chats the member picks. It first loads who has access already, so
 * that the selector can show them as fixed, then opens the selector. Confirming there leads
 * through a second dialog to a single grant for the chosen chats, and after that, if the member
 * wants it, to messages that nobody waits for. The last decision is kept between confirmations, so
 * a second try starts from it.
 */
import { DriveAccessGrantAction } from "~/actions/drive/drive_access";
import { DriveNodeAccessGetAction } from "~/actions/drive/drive_nodes";
import { driveCardMsg } from "~/actions/messages/card_msgs";
import { MsgSendAction } from "~/actions/messages/msg_send";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { whileLoading } from "~/base/while_loading";
import { performAndTell } from "~/common/perform_and_tell";
import type * as dto from "~/dto";
import { perform } from "~/store/store";
import type { ChatSelectorItem } from "~/widgets/item_cell/item";
import { chatSelect } from "~/widgets/lm_chat_selector/chat_select";
import {
  type DriveShareDecision,
  openDriveShareConfirm,
} from "~/widgets/lm_message_confirm_dialog/DriveFileShareConfirmDialog";
import { accessEntry, accessSubject } from "./access_subject";

const t = translator("pages.home.drive.normal_space_page");

/** Lets the member choose who gets access to a folder or file. True once they have it. */
export async function driveNodeShare(node: dto.DriveNode): Promise<boolean> {
  const { driveNodeId } = node;
  // Remembered before the wait. If another page is on top once the access list has come, the share
  // ends quietly with false: neither the selector nor an error shows over a page it doesn't belong
  // to.
  const page = nav.topPage;
  const { value: known, reason } = await whileLoading(
    perform(new DriveNodeAccessGetAction({ driveNodeId })),
  );
  if (nav.topPage !== page) return false;
  if (!known) {
    showErrorToast(reason ?? t("access_get_error", "文件夹权限获取失败"));
    return false;
  }
  // Lives outside `onConfirm`, so that a member who returns to the selector after a failed grant
  // finds the dialog with what they chose before.
  let decision: DriveShareDecision | undefined;
  const chosen = await chatSelect({
    from: "contacts",
    types: ["GROUP", "USER", "DEPARTMENT"],
    title: t("selected_share_object", "选择分享对象"),
    emptyText: t("select_chat_empty", "未找到满足条件的聊天"),
    selectedEmptyText: t("selected_chat_empty", "请选择聊天"),
    // What they may do is changed elsewhere.
    fixed: known.resultList.flatMap(({ access }) => accessSubject(access) ?? []),
    checkCollaboration: true,
    noPermissionText: t("no_cooperate_permission", "对方设置了权限，您不能与对方协作"),
    // Gives the same chats back when the dialog was left or the grant failed, and an empty list
    // once access is granted.
    onConfirm: async (chats) => {
      const decided = await openDriveShareConfirm(chats, decision);
      if (!decided) return chats;
      decision = decided;
      return (await shareWith(node, chats, decided)) ? [] : chats;
    },
  });
  return chosen !== undefined;
}

async function shareWith(
  node: dto.DriveNode,
  chats: readonly ChatSelectorItem[],
  { access, sendMessageNotification }: DriveShareDecision,
): Promise<boolean> {
  // One level of access goes to all the chosen chats: three chats make three entries in one
  // action.
  const entries = chats.map((chat) => accessEntry(chat, access));
  const { ok } = await performAndTell(new DriveAccessGrantAction({ node, entries }), {
    done: t("share.success", "分享成功"),
    failed: t("share.failed", "分享失败"),
  });
  // Not awaited: the result tells of the grant alone, and a failed message must not turn it into
  // false.
  if (ok && sendMessageNotification) void chatsNotify(node, chats);
  return ok;
}

/** They have access by now, whatever becomes of the messages. */
async function chatsNotify(node: dto.DriveNode, chats: readonly ChatSelectorItem[]): Promise<void> {
  const card = driveCardMsg(node);
  // Departments get access but no message, so a group, a user and a department make two messages.
  // However many fail, one toast tells of it.
  const outcomes = await Promise.all(
    chats
      .filter(({ type }) => type !== "DEPARTMENT")
      .map(({ type, id: target }) =>
        perform(new MsgSendAction({ ...card, target, targetIsUser: type === "USER" })),
      ),
  );
  if (outcomes.some(({ ok }) => !ok)) {
    showErrorToast(t("share.notification_failed", "已分享，但消息发送失败"));
  }
}
