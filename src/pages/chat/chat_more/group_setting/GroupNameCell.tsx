/*
 * Shows the group's name, and lets those with the right to it open a text editor for a new one.
 * The permission is checked at the tap, so the row looks the same to everybody and a member
 * without the right gets a toast.
 */
import { UpdateChatAction } from "~/actions/chat_list/chat_update";
import { plainName } from "~/base/plain_name";
import { showErrorToast } from "~/base/toast";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { canUpdateGroupBaseInfo } from "~/store/entries/chat_predicates";
import { chatDisplayName } from "~/store/entries/display_name";
import { getChat } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { ListCell } from "~/widgets/cell/ListCell";
import { groupTextEdit } from "./group_text_edit";

/** What everybody calls the group. */
export function GroupNameCell({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting");
  const group = useStoreSelector((state) => groupNameVm(state, chatId), [chatId]);
  const title = t("name", "群名称");
  const edit = () => {
    // Also covers a group that is missing, and lets the code below rely on it being there.
    if (!group?.canUpdate) return showErrorToast(t("common.no_permission", "无权限"));
    groupTextEdit({
      title,
      placeholder: t("name.placeholder", "设置群名称"),
      initText: group.ownName,
      // Changes the name for the whole group, unlike the remark, which goes through the member's
      // own update.
      change: (groupName) =>
        new UpdateChatAction({
          chatId,
          groupBaseUpdate: (base) => dto.change(base, { groupName }),
        }),
    });
  };
  return <ListCell title={title} value={group?.displayName} onTap={edit} />;
}

/**
 * Keeps two names apart. The editor starts from the name that was set, so a display name made up
 * from elsewhere isn't saved as if somebody had typed it. The display name leaves out the remark,
 * which has a row of its own.
 */
function groupNameVm(state: VamuxContext, chatId: string) {
  const chat = getChat(state, chatId);
  return {
    /** Empty while the group goes by its members. */
    ownName: plainName(chat?.chatBase?.groupBase.groupName ?? ""),
    displayName: chatDisplayName(state, chat, { ignoreRemark: true }),
    canUpdate: canUpdateGroupBaseInfo(chat),
  };
}
