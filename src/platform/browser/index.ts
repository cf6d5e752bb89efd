import type { Platform } from "../platform";
import { browserPreferences } from "./preferences";

export const browserPlatform: Platform = { preferences: browserPreferences };
