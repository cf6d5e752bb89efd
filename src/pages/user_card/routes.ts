/*
 * Ties the card's page paths to components, each loaded by a dynamic import and picked by its
 * export name.
 */
import { page } from "~/widgets/navigator/route";

export const userCardRoutes = {
  "/userCard/info": page(() => import("./UserCardPage"), "UserCardPage"),
  "/userCard/setting": page(() => import("./setting/UserCardSettingPage"), "UserCardSettingPage"),
  "/home/userCard/descriptionSetting": page(
    () => import("./setting/DescriptionSettingPage"),
    "DescriptionSettingPage",
  ),
};
