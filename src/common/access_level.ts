import { translate } from "~/base/text";
import { DriveAccess } from "~/dto";

/** What someone may do with a file or folder. Owners are told apart by a badge. */
export function accessLevelText(access: DriveAccess): string {
  switch (access) {
    case DriveAccess.DRIVE_ACCESS_READ:
      return translate("common.permission.can_read", "可阅读");
    case DriveAccess.DRIVE_ACCESS_WRITE:
      return translate("common.permission.can_edit", "可编辑");
    case DriveAccess.DRIVE_ACCESS_MANAGE:
    case DriveAccess.DRIVE_ACCESS_OWNER:
      return translate("common.permission.can_manage", "可管理");
    default:
      return translate("common.no_permission", "无权限");
  }
}
