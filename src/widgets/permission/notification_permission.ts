import { translator } from "~/base/text";
import { permissionRequestWithNotice } from "./permission_request";

const t = translator("common.privacy");

/** Whether the device may tell of news. Who has refused before is told where to change it. */
export function notificationPermissionRequest(): Promise<boolean> {
  return permissionRequestWithNotice({
    title: t("title.notification", "通知权限使用说明："),
    message: t(
      "message.notification",
      "如果不允许，你将无法在{{appName}}中使用消息提醒、接收通知等功能。",
    ),
    permissions: ["notifications"],
  });
}
