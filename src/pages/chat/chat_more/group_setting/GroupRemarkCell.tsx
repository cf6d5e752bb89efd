/*
 * Shows the current user's private remark for a group and opens a text editor to change it. The
 * remark is read from the user's own info about the group and written back there through an update
 * action.
 */
import { UpdateChatUserGroupAction } from "~/actions/chat_list/chat_update";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { getChat } from "~/store/entries/lookup";
import { ListCell } from "~/widgets/cell/ListCell";
import { groupTextEdit } from "./group_text_edit";

/** What I alone call the group. */
export function GroupRemarkCell({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting");
  // A missing chat and a missing remark both become an empty string, which makes the row show its
  // "none yet" text and the editor start empty.
  const remark =
    useStoreSelector(
      (state) => getChat(state, chatId)?.chatUserInfo?.groupUserInfo.groupRemark,
      [chatId],
    ) ?? "";
  const title = t("remark", "我的群备注");
  const subtitle = t("remark.hint", "仅自己可见");
  const edit = () =>
    groupTextEdit({
      title,
      subtitle,
      placeholder: t("remark.placeholder", "设置我对本群的备注"),
      initText: remark,
      // An emptied text is passed on like any other.
      change: (groupRemark) =>
        new UpdateChatUserGroupAction({
          chatId,
          groupUserInfoUpdate: (info) => dto.change(info, { groupRemark }),
        }),
    });
  return (
    <ListCell
      title={title}
      subtitle={subtitle}
      value={remark || t("remark.empty", "暂无备注")}
      onTap={edit}
    />
  );
}
