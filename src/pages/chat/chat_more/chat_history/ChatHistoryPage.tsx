/*
 * Shows a chat's history in four tabs that can be tapped or swiped between. The chosen tab and the
 * search words live here, above the views, so they outlast a view that is taken down.
 */
import { useState } from "react";
import { useTranslation } from "~/common/useTranslation";
import { MsgSearchContent } from "~/pages/chat/msg_search/MsgSearchContent";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { TabBar } from "~/widgets/TabBar";
import { HistoryDateContent } from "./HistoryDateContent";
import { SwipedViews } from "./SwipedViews";

export type HistoryTab = "message" | "file" | "media" | "date";

interface ChatHistoryPageProps {
  readonly chatId: string;
  readonly initialTab: HistoryTab;
}

/** Looks back through a chat: by words, files, pictures or days. */
export function ChatHistoryPage({ chatId, initialTab }: ChatHistoryPageProps) {
  const { t } = useTranslation("pages.chat.chat_more.chat_history");
  const [tab, setTab] = useState(initialTab);
  // Serves as the key of the swiped views, which read their starting place when they mount. A tap
  // on the second tab raises it from 0 to 1, and the new row begins at index 1. A swipe sets the
  // tab alone, so the row isn't rebuilt under the finger.
  const [tapCount, setTapCount] = useState(0);
  const [search, setSearch] = useState("");
  const tabs = [
    { tab: "message", name: t("common.message", "消息") },
    { tab: "file", name: t("common.file", "文件") },
    { tab: "media", name: t("common.photo_and_video", "图片/视频") },
    { tab: "date", name: t("common.date", "日期") },
  ] as const;
  const tapTab = (tapped: HistoryTab) => {
    // A tap on the current tab would otherwise rebuild its view for nothing.
    if (tapped === tab) return;
    setTab(tapped);
    setTapCount(tapCount + 1);
  };
  return (
    <PageNavBar
      title={t("title", "聊天记录")}
      background="var(--lm-color-bg-1)"
      bottom={<TabBar tabs={tabs} current={tab} onSelect={tapTab} />}
    >
      <SwipedViews key={tapCount} tabs={tabs.map(({ tab }) => tab)} current={tab} onSwipe={setTab}>
        {(shown) =>
          shown === "date" ? (
            <HistoryDateContent chatId={chatId} />
          ) : (
            <MsgSearchContent chatId={chatId} kind={shown} search={search} onSearch={setSearch} />
          )
        }
      </SwipedViews>
    </PageNavBar>
  );
}
