/*
 * Shows a row that asks for the notification permission when the device has not granted it. The
 * state is read once on mounting, and the answer to a request replaces it.
 */
import { useEffect, useState } from "react";
import { useTranslation } from "~/common/useTranslation";
import { useSettings } from "~/pages/home/profile/profile_setting/useSettings";
import { platform } from "~/platform";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { notificationPermissionRequest } from "~/widgets/permission/notification_permission";

/** Helps whoever hears nothing because the device keeps the app quiet. */
export function DevicePermissionCells() {
  const { t } = useTranslation("pages.home.profile.profile_setting.notification_setting");
  const { enableNewMessageSoundNotification } = useSettings();
  // Starts as false, so nothing flashes up before the device has answered.
  const [isLacking, setLacking] = useState(false);
  useEffect(() => {
    // Both "denied" and "prompt" count as lacking.
    const learn = (state: PermissionState) => setLacking(state !== "granted");
    void platform.permissionState("notifications").then(learn);
  }, []);
  // Whoever has turned the sound off in the settings is not asked. This return must stay below the
  // hooks, which have to run on each render.
  if (!isLacking || !enableNewMessageSoundNotification) return null;

  // A true answer makes the group vanish; otherwise it stays for another try.
  const ask = async () => setLacking(!(await notificationPermissionRequest()));
  return (
    <CellGroup title={t("new_message_sound_notification.hint", "通知声音与震动")}>
      <ListCell
        title={t("sound_notification_setting.new_message", "新消息通知")}
        value={t("sound_notification_setting.go_to_system_settings", "前往系统设置")}
        valueWhole
        onTap={() => void ask()}
      />
    </CellGroup>
  );
}
