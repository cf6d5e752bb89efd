import { useEffect } from "react";
import { UiCurrentTabSetAction } from "../../actions/ui_global";
import { useStoreSelector } from "../../common/useStoreSelector";
import { useTranslation } from "../../common/useTranslation";
import { platform } from "../../platform";
import { UiCurrentTab } from "../../store/enums";
import { getSettings } from "../../store/settings";
import { emit } from "../../store/store";
import { PageNavBar } from "../../widgets/page_frame/PageNavBar";
import styles from "./HomePage.module.css";
import { HomeTabBar } from "./HomeTabBar";
import { homeTabs } from "./tabs";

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
          <div key={tab} className={styles.tab} inert={tab !== currentTab}>
            <PageNavBar title={t(key, text)} backButton={null} />
          </div>
        ))}
      </div>
      <HomeTabBar
        currentTab={currentTab}
        onSelect={(tab) => emit(new UiCurrentTabSetAction({ currentTab: tab }))}
      />
    </>
  );
}
