/*
 * Pairs the four chat list tabs with their translated names and hands them to the shared `TabBar`.
 * It keeps no choice itself: the current tab comes in from the caller, and a tap goes back out
 * through `onSelect`.
 */
import { useTranslation } from "~/common/useTranslation";
import { UiChatListTabType } from "~/store/records/tabs";
import { TabBar } from "~/widgets/TabBar";

interface ChatListTabBarProps {
  readonly currentTab: UiChatListTabType;
  readonly onSelect: (tab: UiChatListTabType) => void;
}

export function ChatListTabBar({ currentTab, onSelect }: ChatListTabBarProps) {
  const { t } = useTranslation("pages.home.message");
  const tabs = [
    { tab: UiChatListTabType.message, name: t("tab.message", "消息") },
    { tab: UiChatListTabType.later, name: t("tab.later", "待办") },
    { tab: UiChatListTabType.minimize, name: t("tab.minimize", "折叠") },
    { tab: UiChatListTabType.group, name: t("tab.group", "分组") },
  ];
  return <TabBar tabs={tabs} current={currentTab} onSelect={onSelect} isEven />;
}
