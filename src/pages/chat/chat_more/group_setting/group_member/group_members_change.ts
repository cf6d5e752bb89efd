/** The ways in which people come into a group and leave it at the hands of others. */
import { GroupMembersAddAction, GroupMembersRemoveAction } from "~/actions/groups/group_members";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { showErrorToast, showInfoToast, showSuccessToast } from "~/base/toast";
import { performAndTell } from "~/common/perform_and_tell";
import { manageableRoles } from "~/pages/chat/chat_more/group_setting/manageable_roles";
import { isGroupOwnerOrAdmin } from "~/store/entries/chat_predicates";
import { getChat } from "~/store/entries/lookup";
import { currentState, perform } from "~/store/store";
import { type ChatSelectorItem, idsOfType } from "~/widgets/item_cell/item";
import { chatSelect } from "~/widgets/lm_chat_selector/chat_select";
import { selectGroupMembers } from "~/widgets/lm_chat_selector/select_group_members";

const t = translator("pages.chat.chat_more.group_setting.group_member");

/** Lets the member choose people, groups and departments, and brings them into a group. */
export function groupMembersAdd(chatId: string): void {
  // The group itself is passed as a fixed entry and as the chat to check against, next to the
  // three kinds that can be chosen.
  void chatSelect({
    from: "contacts",
    types: ["GROUP", "USER", "DEPARTMENT"],
    title: t("add_member", "添加群成员"),
    multiple: true,
    fixed: [{ type: "GROUP", id: chatId }],
    checkInside: chatId,
    requireManager: true,
    checkCollaboration: true,
    noPermissionText: t("no_join_permission", "对方设置了权限，您不能邀请对方入群"),
    selectedEmptyText: t("add_member.selected.empty", "请选择群成员"),
    // Gives back what is to stay chosen: an empty list after success, and the same list after a
    // failed request or a note page that was left.
    onConfirm: async (chosen) => {
      const add = (note: string) => membersAdd(chatId, chosen, note);
      // Both ways end in membersAdd. Without a need for confirmation it runs at once with an empty
      // note; otherwise the note page calls it with what was typed.
      const isDone = needsJoinNote(chatId) ? await joinNoteAsk(add) : await add("");
      return isDone ? [] : chosen;
    },
  });
}

/** Whether the managers decide about those whom I invite. */
function needsJoinNote(chatId: string): boolean {
  const chat = getChat(currentState(), chatId);
  // The comparison with true makes a chat that the store does not have count as one without
  // confirmation. Owners and admins skip the note even where confirmation is on.
  return chat?.chatBase?.groupBase.groupJoinConfirm === true && !isGroupOwnerOrAdmin(chat);
}

/** Lets the member write why, and sends it. Who turns back finds those chosen as they were. */
async function joinNoteAsk(send: (note: string) => Promise<boolean>): Promise<boolean> {
  // Stands outside onSave because the page can be left without any save, and the answer must then
  // be false.
  let isSent = false;
  const page = nav.push("/common/text_edit", {
    title: t("note_to_be_confirmed", "进群需要管理员确认"),
    placeholder: t("input_note", "本群已开启进群确认，可留言填写进群原因"),
    saveText: t("common.confirm", "确定"),
    maxLength: 150,
    maxLines: 5,
    onSave: async (note) => {
      isSent = await send(note);
      // The page closes after success alone. A failed request leaves it open with the note, and
      // another save overwrites isSent with its own outcome.
      if (isSent) nav.close(page.id);
    },
  });
  // Waits for the page and not for a save, so the caller gets its answer once the page is gone,
  // however that came about.
  await page.result;
  return isSent;
}

async function membersAdd(
  chatId: string,
  chosen: readonly ChatSelectorItem[],
  groupJoinNote: string,
): Promise<boolean> {
  // One mixed choice is split by type into three lists. Two users and one department, for example,
  // give two user ids, no chat id and one department id.
  const { ok, value, reason } = await perform(
    new GroupMembersAddAction({
      chatId,
      userIdList: idsOfType(chosen, "USER"),
      addChatIdList: idsOfType(chosen, "GROUP"),
      addDepartmentIdList: idsOfType(chosen, "DEPARTMENT"),
      groupJoinNote,
    }),
  );
  // A request that still waits for a manager is also ok, so needToConfirm has to be asked first,
  // or the member would read that the people are already in. Of the failures, "nobody" gets a mild
  // toast, and the others show their reason or a general text if there is none.
  if (ok && value.needToConfirm) {
    showSuccessToast(t("request.success", "申请已发送，请等待群主或管理员确认"));
  } else if (ok) showSuccessToast(t("add.success", "添加群成员成功"));
  else if (reason === "nobody") showInfoToast(t("add.empty", "所选人员已全在群聊内"));
  else showErrorToast(reason ?? t("add.failed", "添加群成员失败"));
  // True for a request that merely waits as well, so the choice is cleared then too.
  return ok;
}

/** Lets a manager choose members who may be removed, and removes them. */
export function groupMembersRemove(chatId: string): void {
  // The roles are worked out when the selector opens: an owner is offered admins and members,
  // anyone else just plain members.
  const options = {
    chatId,
    groupRoleList: manageableRoles(chatId),
    title: t("remove_member", "移除群成员"),
    multiple: true,
    emptyText: t("remove_member.select.empty", "未找到满足搜索条件的群成员"),
  };
  void selectGroupMembers(options, async (userIdList) => {
    const { ok } = await performAndTell(new GroupMembersRemoveAction({ chatId, userIdList }), {
      done: t("remove.success", "移除群成员成功"),
      failed: t("remove.failed", "移除群成员失败"),
    });
    // Tells the selector whether the removal went through.
    return ok;
  });
}
