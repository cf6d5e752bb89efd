import { nav } from "~/base/nav";
import { useTranslation } from "~/common/useTranslation";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { NavCell } from "~/widgets/cell/NavCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { logoutConfirm } from "./logout_confirm";
import { ProfileHeader } from "./ProfileHeader";

/** Who I am here, what keeps my account safe, and the way out. */
export function ProfilePage() {
  const { t } = useTranslation("pages.home.profile.profile_setting");
  return (
    <PageNavBar title={t("common.me", "我")} backButton={null}>
      <ProfileHeader />
      <CellGroup>
        <ListCell
          title={t("account_security", "账号与安全")}
          onTap={() => nav.push("/home/profile/setting/security")}
        />
      </CellGroup>
      <CellGroup>
        <NavCell title={t("log_out", "退出登录")} onTap={logoutConfirm} />
      </CellGroup>
    </PageNavBar>
  );
}
