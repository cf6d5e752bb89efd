import type { Platform } from "../platform";
import { backKeyConnect } from "./back_key";
import { browserPreferences } from "./preferences";

export const browserPlatform: Platform = { preferences: browserPreferences, backKeyConnect };
