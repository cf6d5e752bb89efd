/*
 * Puts the header and the list under a title bar without a back button, and asks for the profile
 * anew whenever this tab becomes the current one.
 */
import { useEffect } from "react";
import { UserProfileLoadAction } from "~/actions/me/user";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { UiCurrentTab } from "~/store/records/tabs";
import { emit } from "~/store/store";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { ProfileHeader } from "./ProfileHeader";
import { ProfileList } from "./ProfileList";

/** Who I am here, and all that is mine. */
export function ProfilePage() {
  const { t } = useTranslation("common");
  const isCurrent = useStoreSelector(({ uiGlobal }) => uiGlobal.currentTab === UiCurrentTab.ME);
  useEffect(() => {
    // Runs after the first render too, but does nothing while another tab is current. Going away
    // and coming back flips isCurrent twice and so loads once more.
    if (isCurrent) emit(new UserProfileLoadAction());
  }, [isCurrent]);
  return (
    <PageNavBar title={t("common.me", "我")} backButton={null}>
      <ProfileHeader />
      <ProfileList />
    </PageNavBar>
  );
}
