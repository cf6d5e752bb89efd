import { browserPlatform } from "~/platform/browser";
import type { Platform } from "./platform";

export type * from "./camera";
export type * from "./photo_library";
export type * from "./platform";
export const platform: Platform = browserPlatform;
