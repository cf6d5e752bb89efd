/*
 * Lists the entries of the settings in four groups and keeps no state of its own. A tap takes one
 * of three ways: nav.push opens another page of the app by its path, openWebView shows an address
 * that legalUrl or websiteUrl builds, and logoutConfirm asks before it logs out. The addresses are
 * built at the tap, not while rendering.
 */
import { nav } from "~/base/nav";
import { legalUrl, websiteUrl } from "~/base/website";
import { useTranslation } from "~/common/useTranslation";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { NavCell } from "~/widgets/cell/NavCell";
import { openWebView } from "~/widgets/lm_webview/open_web_view";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { logoutConfirm } from "./logout_confirm";

/** Where all settings begin, and the way out. */
export function ProfileSettingPage() {
  const { t } = useTranslation("pages.home.profile.profile_setting");
  // The last cell gets logoutConfirm itself, not a wrapper, so the question, the loading sign and
  // the logout all run there. The pushed paths are plain strings and must agree with the routes of
  // the app word for word.
  return (
    <PageNavBar title={t("title", "设置")} safeArea>
      <CellGroup>
        <ListCell
          title={t("account_security", "账号与安全")}
          onTap={() => nav.push("/home/profile/setting/security")}
        />
        <ListCell
          title={t("general", "通用")}
          onTap={() => nav.push("/home/profile/setting/common")}
        />
      </CellGroup>
      <CellGroup>
        <ListCell
          title={t("notification", "通知")}
          onTap={() => nav.push("/home/profile/setting/notification")}
        />
        <ListCell
          title={t("privacy", "隐私")}
          onTap={() => nav.push("/home/profile/setting/privacy")}
        />
        <ListCell
          title={t("collected_personal_info", "个人信息收集清单")}
          onTap={() => openWebView(legalUrl("privacy-checklist"))}
        />
      </CellGroup>
      <CellGroup>
        <ListCell
          title={t("about", "关于{{appName}}")}
          onTap={() => nav.push("/home/profile/setting/about")}
        />
        <ListCell
          title={t("help_n_feedback", "帮助与反馈")}
          onTap={() => openWebView(websiteUrl("/docs/user/other/faq"))}
        />
      </CellGroup>
      <CellGroup>
        <NavCell title={t("log_out", "退出登录")} onTap={logoutConfirm} />
      </CellGroup>
    </PageNavBar>
  );
}
