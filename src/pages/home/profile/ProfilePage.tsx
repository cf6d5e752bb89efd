import { useTranslation } from "~/common/useTranslation";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { NavCell } from "~/widgets/cell/NavCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { logoutConfirm } from "./logout_confirm";
import { ProfileHeader } from "./ProfileHeader";

/** Who I am here, and the way out. */
export function ProfilePage() {
  const { t } = useTranslation("pages.home.profile.profile_setting");
  return (
    <PageNavBar title={t("common.me", "我")} backButton={null}>
      <ProfileHeader />
      <CellGroup>
        <NavCell title={t("log_out", "退出登录")} onTap={logoutConfirm} />
      </CellGroup>
    </PageNavBar>
  );
}
