/*
 * The page that `MessageConfirmRecipients` opens for several recipients; it only lists the chats
 * it is given, and nothing can be changed through its own props.
 */
import { useTranslation } from "~/common/useTranslation";
import type { ChatSelectorItem } from "~/widgets/item_cell/item";
import { ChatSelectorSelectedList } from "~/widgets/lm_chat_selector/ChatSelectorSelectedList";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";

/** All by name to whom something is about to be sent. */
export function RecipientsPage({ chats }: { chats: readonly ChatSelectorItem[] }) {
  // Borrows the chat selector's texts, as it does its list.
  const { t } = useTranslation("widgets.lm_chat_selector");
  return (
    <PageNavBar title={t("selected", "已选择")} background="var(--lm-color-bg-1)">
      <ChatSelectorSelectedList items={chats} />
    </PageNavBar>
  );
}
