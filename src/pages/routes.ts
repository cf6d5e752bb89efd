import { type PagesOf, page } from "~/widgets/navigator/route";
import { sharedRoutes } from "~/widgets/routes";
import { chatRoutes } from "./chat/routes";
import { driveRoutes } from "./home/drive/routes";
import { settingRoutes } from "./home/profile/profile_setting/routes";
import { homeRoutes } from "./home/routes";
import { loginRoutes } from "./login/routes";
import { meetingRoutes } from "./meeting/routes";
import { searchRoutes } from "./search_global/routes";
import { SplashPage } from "./splash/SplashPage";
import { userCardRoutes } from "./user_card/routes";

/**
 * Every page by its name. Its properties are what one opens it with, and what it gives to `answer` is
 * what one gets. The first belongs to the app's first script; the others load when opened. A family of
 * several pages has a table of its own.
 */
export const routes = {
  "/splash": { load: () => SplashPage, motion: "none" },
  ...loginRoutes,
  "/two_factor_auth": page(
    () => import("./two_factor_auth/TwoFactorAuthPage"),
    "TwoFactorAuthPage",
  ),
  ...homeRoutes,
  ...driveRoutes,
  ...settingRoutes,
  ...chatRoutes,
  ...userCardRoutes,
  ...searchRoutes,
  ...meetingRoutes,
  "/media/gallery": page(() => import("./media_gallery/LmMediaGallery"), "LmMediaGallery", "fade"),
  ...sharedRoutes,
} as const;

declare module "~/base/nav" {
  interface Pages extends PagesOf<typeof routes> {}
}
