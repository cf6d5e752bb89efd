/*
 * Lists the ways into a chat's past: a page of its own for pinned messages, and the history page
 * for the rest. What sets the history entries apart is the tab they open with, so the search row
 * and the message button lead to the same place.
 */
import { nav } from "~/base/nav";
import { iconCalendar, iconFolder, iconImage, iconMessage } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { ListCell } from "~/widgets/cell/ListCell";
import { IconTextButton } from "~/widgets/IconTextButton";
import styles from "./ChatHistoryCells.module.css";
import type { HistoryTab } from "./chat_history/ChatHistoryPage";

/** The ways back to what was said in a chat. */
export function ChatHistoryCells({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting");
  // The type of `initialTab` ties the entries below to tabs that the history page knows.
  const open = (initialTab: HistoryTab) => nav.push("/chat/history", { chatId, initialTab });
  // Without `as const`, `tab` would widen to string and `open` would refuse it. It is also the
  // React key, so no tab may appear twice.
  const ways = [
    { tab: "message", icon: iconMessage, label: t("common.message", "消息") },
    { tab: "file", icon: iconFolder, label: t("common.file", "文件") },
    { tab: "media", icon: iconImage, label: t("common.photo_and_video", "图片/视频") },
    { tab: "date", icon: iconCalendar, label: t("common.date", "日期") },
  ] as const;
  return (
    <>
      <ListCell
        title={t("search_pin_msg", "查看重要消息")}
        onTap={() => nav.push("/chat/pin", { chatId })}
      />
      <ListCell title={t("search_history", "搜索历史消息")} onTap={() => open("message")} />
      <div className={styles.ways}>
        {ways.map(({ tab, icon, label }) => (
          <IconTextButton
            key={tab}
            icon={icon}
            label={label}
            onTap={() => open(tab)}
            className={styles.way}
          />
        ))}
      </div>
    </>
  );
}
