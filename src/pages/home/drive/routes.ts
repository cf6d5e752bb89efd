import { page } from "~/widgets/navigator/route";

const drivePages = () => import(".");

export const driveRoutes = {
  "/home/drive/normal": page(drivePages, "NormalSpacePage"),
  "/home/drive/pathSelect": page(drivePages, "DrivePathSelectPage"),
  "/home/drive/accessChangeConfirm": page(drivePages, "AccessChangeConfirmPage", "rise"),
};
