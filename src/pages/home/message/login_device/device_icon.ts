/*
 * Chooses a device's icon by its platform, and for phones and tablets also by the size of the
 * screen.
 */
import {
  iconDeviceBrowser,
  iconDeviceDesktop,
  iconDeviceMobile,
  iconDeviceQuestionCircle,
  iconDeviceTablet,
} from "~/common/icons";
import type * as dto from "~/dto";

export function deviceIcon({ clientInfo, deviceInfo }: dto.UserDeviceInfo): string {
  const { clientPlatform } = clientInfo;
  // Only the start of the platform's name has to match, so text after it does no harm.
  if (/^(darwin|windows|linux)/.test(clientPlatform)) return iconDeviceDesktop;
  if (/^(ios|android)/.test(clientPlatform)) {
    return isTablet(deviceInfo) ? iconDeviceTablet : iconDeviceMobile;
  }
  return clientPlatform === "web" ? iconDeviceBrowser : iconDeviceQuestionCircle;
}

const TABLET_INCHES = 7;

/** By the diagonal of its screen; "1080x2400" pixels at "420x420" per inch are 6.3 inches. */
export function isTablet({ screenResolution, screenDpi }: dto.DeviceInfo): boolean {
  const [width, height] = screenResolution.split("x").map(Number);
  const [across, down] = screenDpi.split("x").map(Number);
  // Empty text gives 0 and undefined, other text NaN, and all of these stop here. Without this
  // check a density of 0 would divide to Infinity and pass as a tablet.
  if (!width || !height || !across || !down) return false;
  return Math.hypot(width / across, height / down) >= TABLET_INCHES;
}
