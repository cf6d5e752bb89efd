/*
 * Shows the number of signed-in devices in a notice bar that leads to their list. It draws any
 * count, even 0, so the caller decides whether it appears.
 */
import { nav } from "~/base/nav";
import { iconDeviceDesktopMobile } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { NoticeBar } from "./NoticeBar";

/** On how many devices I am signed in. */
export function DeviceBarItem({ count }: { count: number }) {
  const { t } = useTranslation("home.message.widgets.device_bar_item");
  return (
    <NoticeBar
      icon={iconDeviceDesktopMobile}
      text={t("device_login.tips", "{{count}} 个设备已登录{{appName}}", { count })}
      onTap={() => nav.push("/home/message/loginDevice")}
    />
  );
}
