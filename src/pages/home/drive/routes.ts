/*
 * Ties the paths of the drive pages to the components that draw them. All share one dynamic import
 * of this folder's index, so each name must be exported there.
 */
import { page } from "~/widgets/navigator/route";

const drivePages = () => import(".");

export const driveRoutes = {
  "/home/drive/normal": page(drivePages, "NormalSpacePage"),
  "/home/drive/fileDetail": page(drivePages, "FileDetailPage"),
  "/home/drive/fileLocation": page(drivePages, "FileLocationPage"),
  "/home/drive/accessUpdate": page(drivePages, "AccessUpdatePage"),
  "/home/drive/pathSelect": page(drivePages, "DrivePathSelectPage"),
  "/home/drive/accessChangeConfirm": page(drivePages, "AccessChangeConfirmPage", "rise"),
  "/home/drive/fileProgress": page(drivePages, "FileProgressPage"),
};
