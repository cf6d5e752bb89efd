import { iconFileFolder, iconFileFolderShare } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import type * as dto from "~/dto";

interface DriveFolderIconProps {
  readonly folder: dto.DriveNode;
  readonly size?: number;
}

/** Tells those that are shared from the others. By itself it suits the home, which shows no files. */
export function DriveFolderIcon({ folder, size = 48 }: DriveFolderIconProps) {
  const icon = folder.isShare ? iconFileFolderShare : iconFileFolder;
  return <LmIcon icon={icon} size={scaledFontSize(size)} />;
}
