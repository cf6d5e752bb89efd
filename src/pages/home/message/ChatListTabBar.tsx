import { useTranslation } from "~/common/useTranslation";
import { UiChatListTabType } from "~/store/records/enums";
import styles from "./ChatListTabBar.module.css";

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
  const index = tabs.findIndex(({ tab }) => tab === currentTab);
  return (
    <div className={styles.bar} role="tablist">
      {tabs.map(({ tab, name }) => (
        <button
          key={tab}
          type="button"
          role="tab"
          className={styles.tab}
          aria-selected={tab === currentTab}
          onClick={() => onSelect(tab)}
        >
          {name}
        </button>
      ))}
      <span className={styles.indicator} style={{ translate: `${index * 100}%` }} />
    </div>
  );
}
