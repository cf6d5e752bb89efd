import { UserProfileLoadAction } from "~/actions/me/user";
import { translate } from "~/base/text";
import { showInfoToast } from "~/base/toast";
import { currentState, emit } from "~/store/store";

/** Whether a tap that leads into the drive may go on; says so if not. The next one goes by newer knowledge. */
export function mayUseDrive(): boolean {
  emit(new UserProfileLoadAction());
  if (!currentState().profile.disallowDrive) return true;
  showInfoToast(translate("common.no_permission.drive", "您没有使用云盘的权限"));
  return false;
}
