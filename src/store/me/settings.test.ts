import { expect, test } from "vitest";
import * as dto from "~/dto";
import { Settings, UiProfile, VamuxContext } from "~/store/records";
import { getSettings, settingsChange } from "./settings";

const memberWith = (clientSettings: string) => {
  const userSetting = dto.make(dto.UserSettingSchema, { clientSettings });
  return new VamuxContext({ profile: new UiProfile({ userId: "u1", userSetting }) });
};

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
  const state = memberWith('{"theirs":1,"mobileFontSizeScale":2}');
  const next = settingsChange(state, { messageAlignRight: false, playAudioByMobileEarpiece: true });
  const text = next.profile.userSetting?.clientSettings ?? "";
  expect(JSON.parse(text)).toMatchObject({ theirs: 1, messageAlignRight: false });
  expect(text).not.toMatch(/mobileFontSizeScale|playAudioByMobileEarpiece/);
  expect(getSettings(next)).toMatchObject({
    messageAlignRight: false,
    playAudioByMobileEarpiece: true,
  });
  expect(settingsChange(next, { messageAlignRight: false })).toBe(next);
});
