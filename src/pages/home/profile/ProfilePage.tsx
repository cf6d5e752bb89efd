import { useTranslation } from "~/common/useTranslation";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { ProfileHeader } from "./ProfileHeader";
import { ProfileList } from "./ProfileList";

/** Who I am here, and all that is mine. */
export function ProfilePage() {
  const { t } = useTranslation("common");
  return (
    <PageNavBar title={t("common.me", "我")} backButton={null}>
      <ProfileHeader />
      <ProfileList />
    </PageNavBar>
  );
}
