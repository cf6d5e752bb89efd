/*
 * Shows one device with its name, system, place and time of last login, and one button that fits
 * its state. A device still signed in can be signed out; one already signed out can be deleted
 * from the list. Both ways go through act, which asks first, then performs the action and tells
 * the result. The device in use gets a label in place of the button, so neither can be done to it
 * here.
 */
import { DeviceDeleteAction, DeviceLogoutAction } from "~/actions/me/device";
import { plainName } from "~/base/plain_name";
import { formatTimestamp } from "~/base/time_format";
import { LmIcon } from "~/common/LmIcon";
import { performAndTell } from "~/common/perform_and_tell";
import { scaledSize } from "~/common/scale";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useTranslation } from "~/common/useTranslation";
import { useTwelveHour } from "~/common/useTwelveHour";
import type * as dto from "~/dto";
import type { Action } from "~/store/event_bus";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import { deviceIcon } from "./device_icon";
import styles from "./LoginDeviceItem.module.css";

interface LoginDeviceItemProps {
  readonly device: dto.UserDevice;
  /**
   * When true, the label replaces the button.
   */
  readonly isThisDevice: boolean;
  /** Someone wanted it off the list, whether that succeeded or not. */
  readonly onDeleted?: () => void;
}

/** One of my devices, and the way to sign it out from here or to forget it. */
export function LoginDeviceItem({ device, isThisDevice, onDeleted }: LoginDeviceItemProps) {
  const { t, languageTag } = useTranslation("pages.login_device_page.widgets.login_device_item");
  const twelveHour = useTwelveHour();
  const { deviceInfo } = device.userDeviceInfo;
  const { userLoginId, userLoginInfo } = device.userLastLogin;
  const { ipName, ipNameI18n } = userLoginInfo.userLastIp;
  // The name in the current language comes first, then the plain one, then "未知". With || an empty
  // string is passed over as well, which ?? would let through.
  const place = ipNameI18n[languageTag] || ipName || t("unknown_ip_name", "未知");

  // A logout time of zero means still signed in. The time is a bigint, so it must be compared with
  // 0n: a strict comparison with the number 0 would never hold.
  const isSignedIn = userLoginInfo.userLogoutAt === 0n;
  // isBusy disables the button; run wraps the action in act, but not the question before it.
  const { isBusy, run } = useOneAtATime();
  const colon = t("common.colon", "：");
  const signedInAt = formatTimestamp(userLoginInfo.userLoginAt, {
    twelveHour,
    dateOnly: true,
    withTime: true,
  }).short;

  // Gives whether the member agreed, not whether the action worked: false after a no, and true
  // once the action has been performed, even if it failed.
  const act = async (question: { title: string; content: string }, action: Action) => {
    if (!(await showConfirmDialog(question))) return false;
    const done = t("common.operation_success", "操作成功");
    await run(() => performAndTell(action, { done }));
    return true;
  };
  const logOut = () => {
    const question = {
      title: t("logout_on_device.title", "设备退出登录"),
      content: t("logout_on_device.content", "是否在该设备上退出登录？"),
    };
    // Signing out names the login, while deleting below names the device: two different ids, not
    // to be swapped.
    return act(question, new DeviceLogoutAction({ userLoginId }));
  };
  const forget = async () => {
    const question = {
      title: t("delete_device.title", "删除设备"),
      content: t("delete_device.content", "设备删除后，该设备的登录信息将从列表移除"),
    };
    const { userDeviceId } = device;
    // This waits for the action to end, then calls onDeleted even after a failure, but not when
    // the question was declined.
    if (await act(question, new DeviceDeleteAction({ userDeviceId }))) onDeleted?.();
  };
  return (
    <section className={styles.device}>
      <LmIcon icon={deviceIcon(device.userDeviceInfo)} size={scaledSize(22)} />
      <div className={styles.facts}>
        {isThisDevice ? (
          <span className={styles.own}>{t("this_device", "本设备")}</span>
        ) : (
          <button
            type="button"
            className={styles.button}
            disabled={isBusy}
            onClick={isSignedIn ? logOut : forget}
          >
            {isSignedIn ? t("common.logout", "退出登录") : t("common.delete", "删除")}
          </button>
        )}
        <h2 className={styles.name}>{plainName(deviceInfo.deviceName)}</h2>
        <p>
          {t("operating_system", "操作系统")}
          {colon}
          {deviceInfo.osName} {deviceInfo.osVersion}
        </p>
        <p>
          {t("login_ip_name", "登录地点")}
          {colon}
          {place}
        </p>
        <p>
          {t("login_time", "登录时间")}
          {colon}
          {signedInAt}
        </p>
      </div>
    </section>
  );
}
