import { translate } from "~/base/text";
import { permissionRequestWithNotice } from "~/widgets/permission/permission_request";

/** Whether the app may use the devices that meetings and video calls need. */
export function rtcPermissionCheck(): Promise<boolean> {
  return permissionRequestWithNotice({
    title: translate("common.privacy.title.rtc", "相机和麦克风权限使用说明："),
    message: translate(
      "common.privacy.message.rtc",
      "如果不允许，你将无法在{{appName}}中使用视频通话、视频会议的功能。",
    ),
    permissions: ["camera", "microphone"],
  });
}

/** The same for calls by voice. */
export function voicePermissionCheck(): Promise<boolean> {
  return permissionRequestWithNotice({
    title: translate("common.privacy.title.rtc_phone", "麦克风权限使用说明："),
    message: translate(
      "common.privacy.message.rtc_phone",
      "如果不允许，你将无法在{{appName}}中使用语音通话的功能。",
    ),
    permissions: ["microphone"],
  });
}
