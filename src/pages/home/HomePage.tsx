/*
 * Puts the tab pages, the tab bar and the landscape setting together. The current tab lives in the
 * store: a tap in the bar emits an action, and the changed state comes back through the selector
 * and decides which panel is current. The unread count takes a similar way down to the bar.
 */
import { type ReactNode, useEffect } from "react";
import { ChatListNextUnreadAction } from "~/actions/chat_list/chat_list";
import { UiCurrentTabSetAction } from "~/actions/ui_global";
import { keptHome } from "~/api/kept_home";
import { useStoreSelector } from "~/common/useStoreSelector";
import { platform } from "~/platform";
import { unreadOfBar } from "~/store/chat_list/unread_of_bar";
import { getSettings } from "~/store/me/settings";
import type { VamuxContext } from "~/store/records";
import { UiCurrentTab } from "~/store/records/tabs";
import { emit } from "~/store/store";
import { TabPanel } from "~/widgets/TabPanel";
import { ContactPage } from "./contact/ContactPage";
import { DrivePage } from "./drive/DrivePage";
import styles from "./HomePage.module.css";
import { HomeTabBar } from "./HomeTabBar";
import { MessagePage } from "./message/MessagePage";
import { ProfilePage } from "./profile/ProfilePage";
import { RtcPage } from "./rtc/RtcPage";
import { homeTabs } from "./tabs";

/**
 * The elements are made once, outside the component, so they are the same objects at every render,
 * and React can skip the pages when only the unread count or the tab changes. The Record type
 * makes the compiler demand a page for each tab.
 */
const pages: Readonly<Record<UiCurrentTab, ReactNode>> = {
  [UiCurrentTab.MESSAGE]: <MessagePage />,
  [UiCurrentTab.RTC]: <RtcPage />,
  [UiCurrentTab.CONTACT]: <ContactPage />,
  [UiCurrentTab.DRIVE]: <DrivePage />,
  [UiCurrentTab.ME]: <ProfilePage />,
};

/** Five pages, of which one shows. All stay alive, so that each is found as it was left. */
export function HomePage() {
  const currentTab = useStoreSelector((state) => state.uiGlobal.currentTab) ?? UiCurrentTab.MESSAGE;
  // While the settings don't hold this flag, it counts as false and landscape isn't allowed.
  const mayTurn = useStoreSelector((state) => getSettings(state).enableMobileLandscape) ?? false;
  useEffect(() => platform.landscapeAllow(mayTurn), [mayTurn]);
  // With no count from either source, zero stands in, and the bar then draws no badge.
  const unread = useStoreSelector(unreadKnown) ?? { count: 0, muted: false };

  return (
    <>
      <div className={styles.tabs}>
        {homeTabs.map(({ tab }) => (
          <TabPanel key={tab} isCurrent={tab === currentTab}>
            {pages[tab]}
          </TabPanel>
        ))}
      </div>
      <HomeTabBar
        currentTab={currentTab}
        unread={unread}
        onSelect={(tab) => emit(new UiCurrentTabSetAction({ currentTab: tab }))}
        onNextUnread={() => emit(new ChatListNextUnreadAction())}
      />
    </>
  );
}

/** Until the chats are here, it is what was unread last. */
function unreadKnown(state: VamuxContext) {
  // Once the chat list has loaded, the kept home isn't even asked for, so an old count can't hide
  // the live one. Before that, a missing kept home falls through to the count from the store.
  const kept = state.uiMessagePage.chatListLoaded ? undefined : keptHome();
  return kept?.unread ?? unreadOfBar(state);
}
