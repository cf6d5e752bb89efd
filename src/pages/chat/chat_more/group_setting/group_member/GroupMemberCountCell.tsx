/*
 * Draws a cell with the number of members from the store and opens the member page on a tap.
 */
import { nav } from "~/base/nav";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getChat } from "~/store/entries/lookup";
import { ListCell } from "~/widgets/cell/ListCell";

/** Leads to all members. */
export function GroupMemberCountCell({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting");
  // Undefined while the chat or its group record is not in the store, and the cell then shows 0.
  const count = useStoreSelector(
    (state) => getChat(state, chatId)?.group?.groupMemberCount,
    [chatId],
  );
  return (
    <ListCell
      title={t("view_group_member", "查看全部群成员")}
      value={String(count ?? 0)}
      onTap={() => nav.push("/chat/groupSetting/member", { chatId })}
    />
  );
}
