import { memberStorage } from "~/api/secure_storage";
import { platform } from "~/platform";
import { action } from "~/store/event_bus";
import {
  deviceSettingsChange,
  settingsFromJson,
  settingsOfDevice,
  sharedSettingsChange,
} from "~/store/me/settings";
import type { SettingsChanges } from "~/store/records";
import { registerReducer, updateState } from "~/store/store";
import { ownRecordsChange } from "./user";

/** What belongs to this device changes at once, the rest when the server tells of it. */
export class SettingsUpdateAction extends action<{ changes: SettingsChanges }>() {}

export function settingsReducersRegister() {
  registerReducer(SettingsUpdateAction, async ({ changes }) => {
    const ofDevice = settingsOfDevice(changes);
    if (Object.keys(ofDevice).length > 0) {
      updateState((state) => deviceSettingsChange(state, ofDevice));
      // Another window of the app may have changed something else.
      await platform.inTurn(entryName, async () => {
        await memberStorage.write(entryName, { ...(await storedSettings()), ...ofDevice });
      });
    }
    if (Object.keys(changes).length === Object.keys(ofDevice).length) return;
    await ownRecordsChange(({ userSetting }) => ({
      userSetting: sharedSettingsChange(userSetting, changes),
    }));
  });
}

/** Takes up what the member chose on this device before. */
export async function deviceSettingsRestore(): Promise<void> {
  const ofDevice = await storedSettings();
  updateState((state) => deviceSettingsChange(state, ofDevice));
}

const entryName = "lm.setting";

async function storedSettings(): Promise<SettingsChanges> {
  return settingsOfDevice(settingsFromJson(await memberStorage.read(entryName)));
}
