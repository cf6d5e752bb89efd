/*
 * Draws the home from kept data alone, with the tab bar and the styles that the live page uses.
 * The message tab is always the one shown, whichever was open before, and the whole tree is inert,
 * so it takes neither taps nor focus.
 */
import type { KeptHome } from "~/api/kept_home";
import { UiChatListTabType, UiCurrentTab } from "~/store/records/tabs";
import styles from "./HomePage.module.css";
import { HomeTabBar } from "./HomeTabBar";
import { KeptChatList } from "./message/chat_list/KeptChatList";
import { MessagePageFrame } from "./message/MessagePageFrame";

/**
 * Fills the callbacks that the shared components require; with everything inert, no tap should
 * reach them.
 */
const nothing = () => {};

/** The home as it was known last, for the moment until the real one has loaded. */
export function KeptHomePage({ home }: { home: KeptHome }) {
  return (
    <div className={styles.kept} inert>
      <MessagePageFrame
        currentTab={UiChatListTabType.message}
        onSelectTab={nothing}
        onTitleTap={nothing}
        onPlusTap={nothing}
      >
        <KeptChatList home={home} deviceCount={home.deviceCount} onOpen={nothing} />
      </MessagePageFrame>
      <HomeTabBar
        currentTab={UiCurrentTab.MESSAGE}
        unread={home.unread}
        onSelect={nothing}
        onNextUnread={nothing}
      />
    </div>
  );
}
