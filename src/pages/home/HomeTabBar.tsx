import { useRef } from "react";
import { ChatListNextUnreadAction } from "../../actions/chat_list";
import { LmIcon } from "../../common/LmIcon";
import { scaledFontSize } from "../../common/scale";
import { useStoreSelector } from "../../common/useStoreSelector";
import { useTranslation } from "../../common/useTranslation";
import { UiCurrentTab } from "../../store/enums";
import { emit } from "../../store/store";
import { CountBadge } from "../../widgets/badge/CountBadge";
import styles from "./HomeTabBar.module.css";
import { homeTabs } from "./tabs";
import { unreadOfBar } from "./unread_of_bar";

const DOUBLE_TAP_MS = 600;

interface HomeTabBarProps {
  readonly currentTab: UiCurrentTab;
  readonly onSelect: (tab: UiCurrentTab) => void;
}

export function HomeTabBar({ currentTab, onSelect }: HomeTabBarProps) {
  const { t } = useTranslation("pages.home");
  const lastTapAt = useRef(0);

  const tap = (tab: UiCurrentTab) => {
    if (tab !== currentTab) return onSelect(tab);
    if (tab !== UiCurrentTab.MESSAGE) return;
    const now = Date.now();
    const isDouble = now < lastTapAt.current + DOUBLE_TAP_MS;
    lastTapAt.current = isDouble ? 0 : now;
    if (isDouble) emit(new ChatListNextUnreadAction());
  };
  return (
    <nav className={styles.bar}>
      {homeTabs.map(({ tab, key, text, icon, activeIcon }) => (
        <button
          key={tab}
          type="button"
          className={styles.item}
          aria-current={tab === currentTab ? "page" : undefined}
          onClick={() => tap(tab)}
        >
          <span className={styles.icon}>
            <LmIcon icon={tab === currentTab ? activeIcon : icon} size={scaledFontSize(24)} />
            {tab === UiCurrentTab.MESSAGE && <UnreadBadge />}
          </span>
          {t(key, text)}
        </button>
      ))}
    </nav>
  );
}

function UnreadBadge() {
  const unread = useStoreSelector(unreadOfBar);
  if (!unread?.count) return null;
  return (
    <span className={styles.badge}>
      <CountBadge {...unread} />
    </span>
  );
}
