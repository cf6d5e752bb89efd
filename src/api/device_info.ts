/** Who we are to the server: this client and the device it runs on. */

import { randomAlnum } from "~/base/id";
import { logError } from "~/base/log";
import { currentLanguageTag } from "~/base/text";
import * as dto from "~/dto";
import { platform } from "~/platform";
import { version } from "../../package.json";
import { deviceStorage } from "./secure_storage";

export const clientVersion: string = version;

/** Make it anew after a change of the language. */
export function buildClientInfo(): dto.ClientInfo {
  return dto.make(dto.ClientInfoSchema, {
    // The processor would stand between the bars, but no browser tells it.
    clientPlatform: "android||web",
    clientVersion,
    clientLanguage: currentLanguageTag(),
  });
}

export async function buildDeviceInfo(): Promise<dto.DeviceInfo> {
  try {
    const device = await platform.describeDevice();
    const { screenWidth, screenHeight } = device;
    return dto.make(dto.DeviceInfoSchema, {
      osName: "Android",
      osVersion: device.osVersion,
      browserName: "",
      browserVersion: "",
      deviceId: `android_${await deviceIdGet("android")}`,
      deviceBrand: "",
      deviceModel: device.model,
      deviceType: "",
      deviceName: device.name,
      deviceCustomName: "",
      screenResolution: `${screenWidth}x${screenHeight}`,
      screenDpi: `${screenWidth}x${screenHeight}`, // an unknown size counts as one inch
      isSimulator: false,
    });
  } catch (error) {
    logError("the device can't be described", error);
    const deviceId = `unknown_${await deviceIdGet("unknown")}`;
    return dto.make(dto.DeviceInfoSchema, { osName: "Unknown", deviceId });
  }
}

const entryName = "lm.device";
let deviceId: Promise<string> | undefined;

/** Made once for this device. The prefix tells what it was made for. */
function deviceIdGet(prefix: string): Promise<string> {
  deviceId ??= storedDeviceId(prefix);
  return deviceId;
}

function storedDeviceId(prefix: string): Promise<string> {
  // Another window of the app may be making one too.
  return platform.inTurn(entryName, async () => {
    const stored = (await deviceStorage.read(entryName)) as { deviceId?: unknown } | undefined;
    if (typeof stored?.deviceId === "string" && stored.deviceId) return stored.deviceId;
    const made = `${prefix}_${randomAlnum(32)}`;
    await deviceStorage.write(entryName, { deviceId: made });
    return made;
  });
}
