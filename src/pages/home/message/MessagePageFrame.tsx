/*
 * Lays out what surrounds the chat lists: the app's name as a button, search and "+" as actions,
 * the tab bar at the bottom of the bar, and the lists as children. It has no state of its own, so
 * the current tab and the handlers for title, tabs and "+" come from the page.
 */
import type { ReactNode } from "react";
import { appName } from "~/base/text";
import { iconPlusCircle } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { useSearchButton } from "~/pages/home/search_button";
import type { UiChatListTabType } from "~/store/records/tabs";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { ChatListTabBar } from "./ChatListTabBar";
import styles from "./MessagePageFrame.module.css";

interface MessagePageFrameProps {
  readonly currentTab: UiChatListTabType;
  readonly onSelectTab: (tab: UiChatListTabType) => void;
  readonly onTitleTap: () => void;
  /** Gets the "+", beside which a menu opens. */
  readonly onPlusTap: (button: HTMLElement) => void;
  readonly children: ReactNode;
}

/**
 * `useSearchButton` is a hook although it is called inside the array of actions. It has to run in
 * every render, so the array must not be built behind a condition.
 */
export function MessagePageFrame(props: MessagePageFrameProps) {
  const { currentTab, onSelectTab, onTitleTap, onPlusTap, children } = props;
  const { t } = useTranslation("pages.home.message");
  return (
    <PageNavBar
      background="var(--lm-color-bg-1)"
      backButton={null}
      titleView={
        <h1 className={styles.title}>
          <button type="button" className={styles.titleButton} onClick={onTitleTap}>
            {appName}
          </button>
        </h1>
      }
      actions={[
        useSearchButton(),
        { icon: iconPlusCircle, label: t("plus", "新建"), onTap: onPlusTap },
      ]}
      bottom={<ChatListTabBar currentTab={currentTab} onSelect={onSelectTab} />}
    >
      {children}
    </PageNavBar>
  );
}
