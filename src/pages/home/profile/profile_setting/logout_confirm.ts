/*
 * Asks first, then logs out under a loading sign.
 */
import { userLogout } from "~/actions/session/logout";
import { translator } from "~/base/text";
import { hideLoading, showLoading } from "~/base/toast";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";

const t = translator("pages.home.profile.profile_setting");

export async function logoutConfirm(): Promise<void> {
  const isConfirmed = await showConfirmDialog({
    title: t("common.logout", "退出登录"),
    content: t("confirm_logout_info", "你确定要退出登录吗"),
  });
  if (!isConfirmed) return;
  showLoading(t("is_logout", "退出中..."));
  // The sign is removed even if userLogout fails; the error still goes on to the caller.
  try {
    await userLogout();
  } finally {
    hideLoading();
  }
}
