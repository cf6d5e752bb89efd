import { page } from "~/widgets/navigator/route";

const drivePages = () => import(".");

export const driveRoutes = {
  "/home/drive/normal": page(drivePages, "NormalSpacePage"),
};
