/*
 * Puts the browser's implementation of `Platform` together from its modules. Some give groups of
 * methods, which are spread into one object, while others become a single property or method.
 */
import type { Platform } from "~/platform/platform";
import { browserApp } from "./app";
import { backKeyConnect } from "./back_key";
import { browserCameras } from "./cameras";
import { codeReader } from "./code_reader";
import { listenToDeliveries } from "./deliveries";
import { describeDevice } from "./device";
import { browserFiles } from "./files";
import { browserNotifications } from "./notifications";
import { browserPermissions } from "./permissions";
import { browserPhotoLibrary } from "./photo_library";
import { browserPreferences } from "./preferences";
import { browserVoice } from "./voice";

/**
 * Where two spread groups share a key, the later one wins without an error, so their keys must
 * stay distinct.
 */
export const browserPlatform: Platform = {
  ...browserApp,
  ...browserFiles,
  ...browserPermissions,
  ...browserVoice,
  ...browserNotifications,
  preferences: browserPreferences,
  photoLibrary: browserPhotoLibrary,
  cameras: browserCameras,
  codeReader,
  describeDevice,
  // Browsers don't tell a headset from the speaker, and send the sound to whichever the system does.
  audioOutputs: async () => [{ deviceId: "speaker", label: "" }],
  listenToDeliveries,
  backKeyConnect,
};
