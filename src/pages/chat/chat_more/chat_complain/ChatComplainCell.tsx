/*
 * A single row that opens the complaint reasons for the given chat, without the `fromSubmit` that
 * `ChatComplainPage` passes along.
 */
import { nav } from "~/base/nav";
import { useTranslation } from "~/common/useTranslation";
import { ListCell } from "~/widgets/cell/ListCell";

/** Leads to a complaint about a chat. */
export function ChatComplainCell({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.chat_complain");
  return (
    <ListCell
      title={t("complain", "投诉")}
      onTap={() => nav.push("/chat/complain/reason", { chatId })}
    />
  );
}
