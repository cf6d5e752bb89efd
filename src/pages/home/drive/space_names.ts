/*
 * Turns the type of a drive space into its translated name. There is no default case, so a new
 * type needs a line of its own.
 */
import { translate } from "~/base/text";
import { DriveSpaceType } from "~/store/records/enums";

export function driveSpaceName(spaceType: DriveSpaceType): string {
  switch (spaceType) {
    case DriveSpaceType.PERSONAL_SPACE:
      return translate("common.drive.my_space", "个人空间");
    case DriveSpaceType.SHARE_SPACE:
      return translate("common.drive.share_space", "共享空间");
    case DriveSpaceType.TRASH:
      return translate("common.drive.trash", "回收站");
  }
}
