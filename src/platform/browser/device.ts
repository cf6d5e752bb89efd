/*
 * Describes the device from the browser's user agent hints and the size of the screen. The hints
 * are awaited first, and the name falls back from the model to the browser's name and then to the
 * platform.
 */
import type { DeviceDescription } from "~/platform/platform";
import { browserName } from "./browser_name";

/** What the browser lets us know; the rest of its names stay empty. */
export async function describeDevice(): Promise<DeviceDescription> {
  const { model = "", platformVersion = "" } = await hints();
  return {
    osVersion: platformVersion,
    model,
    name: model || browserName(navigator.userAgent) || navigator.platform,
    screenWidth: Math.round(screen.width * devicePixelRatio),
    screenHeight: Math.round(screen.height * devicePixelRatio),
  };
}

interface UserAgentHints {
  readonly model?: string;
  readonly platformVersion?: string;
}

async function hints(): Promise<UserAgentHints> {
  const { userAgentData } = navigator as Navigator & {
    userAgentData?: { getHighEntropyValues(names: string[]): Promise<UserAgentHints> };
  };
  // Browsers without `userAgentData` end up with an empty object, so the defaults in
  // `describeDevice` apply.
  return (await userAgentData?.getHighEntropyValues(["model", "platformVersion"])) ?? {};
}
