/*
 * Draws a button for each entry of homeTabs and decides what a tap on it means. It holds no tab
 * state of its own: the current tab and the unread count come in as props, and taps leave through
 * callbacks. That lets the live home and the still copy of it share the same bar.
 */
import type { MouseEvent } from "react";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useDoubleTap } from "~/common/useDoubleTap";
import { useTranslation } from "~/common/useTranslation";
import { UiCurrentTab } from "~/store/records/tabs";
import { CountBadge } from "~/widgets/badge/CountBadge";
import styles from "./HomeTabBar.module.css";
import { homeTabs } from "./tabs";

interface HomeTabBarProps {
  readonly currentTab: UiCurrentTab;
  /** What the message tab tells. */
  readonly unread: { readonly count: number; readonly muted: boolean };
  /**
   * Not called for the tab that is already current.
   */
  readonly onSelect: (tab: UiCurrentTab) => void;
  /** The message tab, which shows already, was tapped twice. */
  readonly onNextUnread: () => void;
}

export function HomeTabBar({ currentTab, unread, onSelect, onNextUnread }: HomeTabBarProps) {
  const { t } = useTranslation("pages.home");
  const tapMessages = useDoubleTap(onNextUnread);

  const tap = (tab: UiCurrentTab, event: MouseEvent) => {
    // A tap that switches tabs isn't handed to the double-tap detection, so it can't count as the
    // first of two. Coming from another tab, one tap shows the messages and two further ones go to
    // the next unread chat.
    if (tab !== currentTab) onSelect(tab);
    else if (tab === UiCurrentTab.MESSAGE) tapMessages(event);
  };
  return (
    <nav className={styles.bar}>
      {homeTabs.map(({ tab, key, text, icon, activeIcon }) => (
        <button
          key={tab}
          type="button"
          className={styles.item}
          aria-current={tab === currentTab ? "page" : undefined}
          onClick={(event) => tap(tab, event)}
        >
          <span className={styles.icon}>
            <LmIcon icon={tab === currentTab ? activeIcon : icon} size={scaledFontSize(24)} />
            {tab === UiCurrentTab.MESSAGE && unread.count > 0 && (
              <CountBadge {...unread} onCorner />
            )}
          </span>
          {t(key, text)}
        </button>
      ))}
    </nav>
  );
}
