/*
 * Lists a chat's pinned messages by giving the shared search view the kind "pin". The search words
 * are held here and start out empty, as the view takes them from its parent.
 */
import { useState } from "react";
import { useTranslation } from "~/common/useTranslation";
import { MsgSearchContent } from "~/pages/chat/msg_search/MsgSearchContent";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";

/** The messages of a chat that were marked as important. */
export function ChatPinPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.chat_pin");
  const [search, setSearch] = useState("");
  return (
    <PageNavBar title={t("title", "重要消息")} background="var(--lm-color-bg-1)">
      <MsgSearchContent chatId={chatId} kind="pin" search={search} onSearch={setSearch} />
    </PageNavBar>
  );
}
