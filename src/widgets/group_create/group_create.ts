import { GroupCreateAction } from "~/actions/groups/group_create";
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { showLoading } from "~/base/toast";
import { performAndTell } from "~/common/perform_and_tell";
import { currentState, perform } from "~/store/store";
import { type ChatSelectorItem, idsOfType } from "~/widgets/item_cell/item";
import { chatSelect } from "~/widgets/lm_chat_selector/chat_select";
import { groupIconAvatar } from "./group_icon_avatar";

const t = translator("pages.home.message");

/** Lets the member choose who belongs to a new group, makes it and opens it. `peerId` belongs to it in any case. */
export function groupCreate(peerId?: string): void {
  const peer: ChatSelectorItem[] = peerId ? [{ type: "USER", id: peerId }] : [];
  void chatSelect({
    from: "contacts",
    types: ["GROUP", "USER", "DEPARTMENT"],
    title: t("new_chat", "发起群聊"),
    multiple: true,
    selected: peer,
    fixed: [{ type: "USER", id: currentState().profile.userId }, ...peer],
    requireManager: true,
    checkCollaboration: true,
    noPermissionText: t("no_join_permission", "对方设置了权限，您不能邀请对方入群"),
    emptyText: t("select_chat_empty", "未找到满足条件的聊天"),
    selectedEmptyText: t("selected_chat_empty", "请选择聊天"),
    onConfirm: async (chosen) => ((await groupMake(chosen)) ? [] : chosen),
  });
}

async function groupMake(chosen: readonly ChatSelectorItem[]): Promise<boolean> {
  const page = nav.topPage;
  const avatar = await groupIconAvatar();
  showLoading(t("creating", "正在创建"));
  const group = new GroupCreateAction({
    avatar,
    userIdList: idsOfType(chosen, "USER"),
    chatIdList: idsOfType(chosen, "GROUP"),
    departmentIdList: idsOfType(chosen, "DEPARTMENT"),
  });
  const { ok, value: chatId } = await performAndTell(group, {
    done: t("create.success", "创建群聊成功"),
    failed: t("create.failed", "创建群聊失败"),
  });
  // Until it is open the selector covers the page below. The group is there, whatever comes of this.
  if (ok && nav.topPage === page) await perform(new GoToChatAction({ chatId, moveToTop: true }));
  return ok;
}
