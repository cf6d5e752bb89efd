import type { Platform } from "../platform";
import { browserApp } from "./app";
import { backKeyConnect } from "./back_key";
import { describeDevice } from "./device";
import { browserPreferences } from "./preferences";

export const browserPlatform: Platform = {
  ...browserApp,
  preferences: browserPreferences,
  describeDevice,
  backKeyConnect,
};
