import { defaultApiClient as api } from "~/api";
import { memberStorage } from "~/api/secure_storage";
import { oneByOne } from "~/base/ordered";
import * as dto from "~/dto";
import { action } from "~/store/event_bus";
import {
  getSettings,
  settingsChange,
  settingsFromJson,
  settingsOfDevice,
} from "~/store/me/settings";
import type { SettingsChanges, VamuxContext } from "~/store/records";
import { currentState, registerReducer, updateState } from "~/store/store";

/** The choice shows at once, and goes back when the server doesn't take it. */
export class SettingsUpdateAction extends action<{ changes: SettingsChanges }>() {}

export function settingsReducersRegister() {
  // The server takes a change only on top of the version that it gave out last.
  const inTurn = oneByOne();

  registerReducer(SettingsUpdateAction, async ({ changes }) => {
    const previous = { ...getSettings(currentState()) };
    updateState((state) => settingsChange(state, changes));

    const ofDevice = Object.keys(settingsOfDevice(changes));
    if (ofDevice.length > 0) {
      await memberStorage.write("lm.setting", currentState().uiGlobal.deviceSettings);
    }
    const shared = Object.keys(changes).filter((name) => !ofDevice.includes(name));
    if (shared.length === 0 || (await inTurn(() => send(changes)))) return;
    const back = Object.entries(previous).filter(([name]) => shared.includes(name));
    updateState((state) => settingsChange(state, Object.fromEntries(back)));
  });
}

/** False when the server refused. */
async function send(changes: SettingsChanges): Promise<boolean> {
  // News of the change before this one may have brought the old choice back.
  updateState((state) => settingsChange(state, changes));
  const { userSetting } = currentState().profile;
  const answer = userSetting && (await api.userUpdate({ userSetting }));
  if (answer) updateState((state) => versionRaise(state, answer.userSettingVersion));
  return answer !== undefined;
}

function versionRaise(state: VamuxContext, userSettingVersion: bigint): VamuxContext {
  const { userSetting } = state.profile;
  if (!userSetting || userSetting.userSettingVersion >= userSettingVersion) return state;
  const raised = dto.change(userSetting, { userSettingVersion });
  return state.with({ profile: state.profile.with({ userSetting: raised }) });
}

/** Takes up what the member chose on this device before. */
export async function deviceSettingsRestore(): Promise<void> {
  const deviceSettings = settingsOfDevice(settingsFromJson(await memberStorage.read("lm.setting")));
  updateState((state) => state.with({ uiGlobal: state.uiGlobal.with({ deviceSettings }) }));
}
