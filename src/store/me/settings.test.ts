/*
 * Checks how the account's JSON text becomes settings and how a change is written back into it.
 * Unusable values must fall back to defaults one by one, and settings of the device must stay out
 * of the text.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { Settings, UiProfile, VamuxContext } from "~/store/records";
import { getSettings, sharedSettingsChange } from "./settings";

const memberWith = (clientSettings: string) => {
  const userSetting = dto.make(dto.UserSettingSchema, { clientSettings });
  return new VamuxContext({ profile: new UiProfile({ userId: "u1", userSetting }) });
};

// The second column lists only what differs from the defaults. A hotkey with one value that isn't
// a string is dropped whole, and names that aren't own fields of the defaults, such as "equals",
// are ignored.
test.each<[string, object]>([
  ['{"messageAlignRight":false}', { messageAlignRight: false }],
  ['{"messageAlignRight":"yes","mutedChatUnreadBadger":"blue"}', {}],
  ['{"hotkeySearch":{"default":"F3"}}', { hotkeySearch: { default: "F3" } }],
  ['{"hotkeySearch":{"default":"F3","macOS":3}}', {}],
  ['{"mobileFontSizeScale":2}', {}], // each device has its own
  ['{"equals":true,"__proto__":{"messageAlignRight":false}}', {}],
  ["[true]", {}],
  ["null", {}],
  ["", {}],
])("the account's settings %s", (clientSettings, changes) => {
  const settings = getSettings(memberWith(clientSettings));
  expect(settings).toEqual(new Settings(changes));
});

test("a change keeps what other clients have stored, and the device's part out of the account", () => {
  const before = memberWith('{"theirs":1,"mobileFontSizeScale":2}').profile.userSetting;
  if (!before) throw new Error("no settings");
  const changes = { messageAlignRight: false, playAudioByMobileEarpiece: true };
  const next = sharedSettingsChange(before, changes);
  const stored = JSON.parse(next.clientSettings);
  // One key is theirs; the other 28 are the shared settings, written out even at their defaults,
  // so adding a shared setting changes this number.
  expect(Object.keys(stored)).toHaveLength(1 + 28);
  expect(stored).toMatchObject({ theirs: 1, messageAlignRight: false });
  expect(next.clientSettings).not.toMatch(/mobileFontSizeScale|playAudioByMobileEarpiece/);
  expect(sharedSettingsChange(next, { messageAlignRight: false })).toBe(next);
});
