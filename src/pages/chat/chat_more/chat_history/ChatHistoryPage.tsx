import { useState } from "react";
import { useTranslation } from "~/common/useTranslation";
import { MsgSearchContent } from "~/pages/chat/msg_search/MsgSearchContent";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { TabBar } from "~/widgets/TabBar";
import { HistoryDateContent } from "./HistoryDateContent";

export type HistoryTab = "message" | "file" | "media" | "date";

interface ChatHistoryPageProps {
  readonly chatId: string;
  readonly initialTab: HistoryTab;
}

/** Looks back through a chat: by words, files, pictures or days. */
export function ChatHistoryPage({ chatId, initialTab }: ChatHistoryPageProps) {
  const { t } = useTranslation("pages.chat.chat_more.chat_history");
  const [tab, setTab] = useState(initialTab);
  const [search, setSearch] = useState("");
  const tabs = [
    { tab: "message", name: t("common.message", "消息") },
    { tab: "file", name: t("common.file", "文件") },
    { tab: "media", name: t("common.photo_and_video", "图片/视频") },
    { tab: "date", name: t("common.date", "日期") },
  ] as const;
  return (
    <PageNavBar
      title={t("title", "聊天记录")}
      background="var(--lm-color-bg-1)"
      bottom={<TabBar tabs={tabs} current={tab} onSelect={setTab} />}
    >
      {tab === "date" ? (
        <HistoryDateContent chatId={chatId} />
      ) : (
        <MsgSearchContent
          key={tab}
          chatId={chatId}
          kind={tab}
          search={search}
          onSearch={setSearch}
        />
      )}
    </PageNavBar>
  );
}
