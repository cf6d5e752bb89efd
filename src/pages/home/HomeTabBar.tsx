import { useRef } from "react";
import { LmIcon } from "../../common/LmIcon";
import { scaledFontSize } from "../../common/scale";
import { useTranslation } from "../../common/useTranslation";
import { UiCurrentTab } from "../../store/enums";
import { CountBadge } from "../../widgets/badge/CountBadge";
import styles from "./HomeTabBar.module.css";
import { homeTabs } from "./tabs";

const DOUBLE_TAP_MS = 600;

interface HomeTabBarProps {
  readonly currentTab: UiCurrentTab;
  /** What the message tab tells. */
  readonly unread: { readonly count: number; readonly muted: boolean };
  readonly onSelect: (tab: UiCurrentTab) => void;
  /** The message tab, which shows already, was tapped twice. */
  readonly onNextUnread: () => void;
}

export function HomeTabBar({ currentTab, unread, onSelect, onNextUnread }: HomeTabBarProps) {
  const { t } = useTranslation("pages.home");
  const lastTapAt = useRef(0);

  const tap = (tab: UiCurrentTab) => {
    if (tab !== currentTab) return onSelect(tab);
    if (tab !== UiCurrentTab.MESSAGE) return;
    const now = Date.now();
    const isDouble = now < lastTapAt.current + DOUBLE_TAP_MS;
    lastTapAt.current = isDouble ? 0 : now;
    if (isDouble) onNextUnread();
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
            {tab === UiCurrentTab.MESSAGE && unread.count > 0 && (
              <span className={styles.badge}>
                <CountBadge {...unread} />
              </span>
            )}
          </span>
          {t(key, text)}
        </button>
      ))}
    </nav>
  );
}
