import { type ReactNode, useEffect } from "react";
import { UiCurrentTabSetAction } from "../../actions/ui_global";
import { useStoreSelector } from "../../common/useStoreSelector";
import { useTranslation } from "../../common/useTranslation";
import { platform } from "../../platform";
import { UiCurrentTab } from "../../store/enums";
import { getSettings } from "../../store/settings";
import { emit } from "../../store/store";
import { PageNavBar } from "../../widgets/page_frame/PageNavBar";
import { TabPanel } from "../../widgets/TabPanel";
import styles from "./HomePage.module.css";
import { HomeTabBar } from "./HomeTabBar";
import { MessagePage } from "./message/MessagePage";
import { ProfilePage } from "./profile/ProfilePage";
import { homeTabs } from "./tabs";

const pages: Partial<Record<UiCurrentTab, ReactNode>> = {
  [UiCurrentTab.MESSAGE]: <MessagePage />,
  [UiCurrentTab.ME]: <ProfilePage />,
};

/** Five pages, of which one shows. All stay alive, so that each is found as it was left. */
export function HomePage() {
  const { t } = useTranslation("pages.home");
  const currentTab = useStoreSelector((state) => state.uiGlobal.currentTab) ?? UiCurrentTab.MESSAGE;
  const mayTurn = useStoreSelector((state) => getSettings(state).enableMobileLandscape) ?? false;
  useEffect(() => platform.landscapeAllow(mayTurn), [mayTurn]);

  return (
    <>
      <div className={styles.tabs}>
        {homeTabs.map(({ tab, key, text }) => (
          <TabPanel key={tab} isCurrent={tab === currentTab}>
            {pages[tab] ?? <PageNavBar title={t(key, text)} backButton={null} />}
          </TabPanel>
        ))}
      </div>
      <HomeTabBar
        currentTab={currentTab}
        onSelect={(tab) => emit(new UiCurrentTabSetAction({ currentTab: tab }))}
      />
    </>
  );
}
