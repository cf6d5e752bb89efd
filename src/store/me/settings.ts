/**
 * How a member wants the app to behave. Most of it belongs to their account, where all their clients
 * share it as one JSON text; the rest belongs to this device.
 */
import { isObject, sameValue } from "~/base/value";
import * as dto from "~/dto";
import { Settings, type SettingsChanges, type VamuxContext } from "~/store/records";

const defaults = new Settings();

const deviceNames: readonly string[] = [
  "fileDownloadPath",
  "fileDownloadAskPath",
  "mobileKeyboardSendButton",
  "playAudioByMobileEarpiece",
  "enableMobileLandscape",
  "mobileFontSizeScale",
];
const isOfDevice = (name: string) => deviceNames.includes(name);

const choices: Partial<Record<string, readonly unknown[]>> = {
  mobileAutoLoadOriginalImage: ["all", "wifi", "none"],
  mutedChatUnreadBadger: ["gray_number", "red_dot"],
};

let latest = { userSetting: undefined as unknown, deviceSettings: {}, settings: defaults };

/** The member's settings, or the defaults while nobody is signed in. */
export function getSettings({ profile, uiGlobal }: VamuxContext): Settings {
  const { userSetting } = profile;
  const { deviceSettings } = uiGlobal;
  if (latest.userSetting !== userSetting || latest.deviceSettings !== deviceSettings) {
    const shared = settingsFromJson(parsed(userSetting?.clientSettings));
    const settings = defaults.with({ ...shared, ...settingsOfDevice(defaults), ...deviceSettings });
    latest = { userSetting, deviceSettings, settings };
  }
  return latest.settings;
}

export function deviceSettingsChange(state: VamuxContext, changes: SettingsChanges): VamuxContext {
  const deviceSettings = settingsOfDevice(getSettings(state).with(changes));
  return state.with({ uiGlobal: state.uiGlobal.with({ deviceSettings }) });
}

/** The account's record with the changes in it, or the same one when they change nothing. */
export function sharedSettingsChange(
  userSetting: dto.UserSetting,
  changes: SettingsChanges,
): dto.UserSetting {
  const before = parsed(userSetting.clientSettings);
  const after = withShared(before, defaults.with({ ...settingsFromJson(before), ...changes }));
  if (sameValue(before, after)) return userSetting;
  return dto.change(userSetting, { clientSettings: JSON.stringify(after) });
}

/** The part that is stored on this device. */
export function settingsOfDevice(settings: SettingsChanges): SettingsChanges {
  return fieldsWhere(settings, isOfDevice);
}

/** What other clients have put into the text stays there. */
function withShared(text: object, settings: Settings): object {
  return fieldsWhere({ ...text, ...settings }, (name) => !isOfDevice(name));
}

/** Takes the values that can be what they are named for. */
export function settingsFromJson(json: unknown): SettingsChanges {
  return isObject(json) ? fieldsWhere(json, isSetting) : {};
}

function isSetting(name: string, value: unknown): boolean {
  if (!Object.hasOwn(defaults, name)) return false;
  const fallback = defaults[name as keyof SettingsChanges];
  if (typeof fallback === "object") {
    return isObject(value) && Object.values(value).every((keys) => typeof keys === "string");
  }
  return choices[name]?.includes(value) ?? typeof value === typeof fallback;
}

function parsed(text = ""): object {
  try {
    const json: unknown = JSON.parse(text);
    return isObject(json) ? json : {};
  } catch {
    return {}; // nothing stored yet, or by a client that we don't understand
  }
}

function fieldsWhere(fields: object, test: (name: string, value: unknown) => boolean): object {
  return Object.fromEntries(Object.entries(fields).filter(([name, value]) => test(name, value)));
}
