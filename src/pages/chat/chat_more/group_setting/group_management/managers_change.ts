/** The owner appoints administrators, and takes that back. */
import { GroupManagerUpdateAction } from "~/actions/groups/group_management";
import { translator } from "~/base/text";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import * as dto from "~/dto";
import { perform } from "~/store/store";
import { selectGroupMembers } from "~/widgets/lm_chat_selector/select_group_members";

const t = translator("pages.chat.chat_more.group_setting.group_setting_manager");

/**
 * Both this and `managersRemove` only gather texts and a direction. The work is done in
 * `managersChoose`, and neither waits for it.
 */
export function managersAdd(chatId: string): void {
  managersChoose(chatId, {
    isRemove: false,
    title: t("add_manager", "添加管理员"),
    emptyText: t("select.empty.member", "未找到满足搜索条件的群成员"),
    doneText: t("add.success", "添加管理员成功"),
    failedText: t("add.failed", "添加管理员失败"),
  });
}

export function managersRemove(chatId: string): void {
  managersChoose(chatId, {
    isRemove: true,
    title: t("remove_manager", "移除管理员"),
    emptyText: t("select.empty.manager", "未找到满足搜索条件的管理员"),
    doneText: t("remove.success", "移除管理员成功"),
    failedText: t("remove.failed", "移除管理员失败"),
  });
}

/**
 * What sets appointing and removing apart.
 */
interface ManagerChange {
  /**
   * Decides both who is offered for the choice and which way the action works.
   */
  readonly isRemove: boolean;
  readonly title: string;
  readonly emptyText: string;
  readonly doneText: string;
  readonly failedText: string;
}

function managersChoose(chatId: string, change: ManagerChange): void {
  const { isRemove, title, emptyText, doneText, failedText } = change;
  // Those offered are the ones the change makes sense for: plain members to appoint,
  // administrators to remove. The owner is in neither list.
  const groupRoleList = [isRemove ? dto.GroupRole.ADMIN : dto.GroupRole.MEMBER];
  const options = { chatId, groupRoleList, title, multiple: true, emptyText };
  // The callback gets all the chosen ids at once, and one action carries them, so there is one
  // toast for the whole choice.
  void selectGroupMembers(options, async (userIdList) => {
    const { ok } = await perform(new GroupManagerUpdateAction({ chatId, userIdList, isRemove }));
    if (ok) showSuccessToast(doneText);
    else showErrorToast(failedText);
    // Tells the member selection whether the change went through.
    return ok;
  });
}
