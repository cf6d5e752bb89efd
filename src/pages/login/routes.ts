/*
 * Maps the paths around signing in to their pages, each given as a dynamic import and the name of
 * its export, so that loading this table doesn't pull in the pages themselves.
 */
import { page } from "~/widgets/navigator/route";

export const loginRoutes = {
  "/login": page(() => import("./LoginPage"), "LoginPage", "none"),
  "/login/setting": page(() => import("./setting/LoginSettingPage"), "LoginSettingPage"),
  "/login/activate": page(() => import("./activate/UserActivatePage"), "UserActivatePage"),
  "/login/passwordReset": page(
    () => import("./password_reset/PasswordResetPage"),
    "PasswordResetPage",
  ),
  "/login/confirm": page(
    () => import("~/pages/login_confirm/LoginConfirmPage"),
    "LoginConfirmPage",
    "rise",
  ),
};
