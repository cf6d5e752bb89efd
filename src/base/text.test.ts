import { beforeEach, expect, test, vi } from "vitest";
import {
  currentLanguageTag,
  deviceLanguageTag,
  listenToLanguage,
  loadLanguage,
  translate,
  translator,
} from "./text";

vi.mock("../../locales/en", async (load) => {
  const { default: texts } = await load<typeof import("../../locales/en")>();
  const devices = { devices: "{{count}} device", devices_plural: "{{count}} devices" };
  return { default: { ...texts, ...devices } };
});

beforeEach(() => loadLanguage("zh"));

test("texts are looked up below a prefix, common ones as they are", async () => {
  const t = translator("widgets.lm_tag_badges.lm_common_user_tag_badges");
  expect([t("bot", "机器人"), t("common.copy", "复制")]).toEqual(["机器人", "复制"]);
  await loadLanguage("en");
  const texts = translator("widgets.lm_tag_badges.lm_common_user_tag_badges");
  expect([texts("bot", "机器人"), texts("common.copy", "复制")]).toEqual(["Bot", "Copy"]);
  expect(texts).not.toBe(t); // what depends on it is computed again
});

test("placeholders are filled once, and never as a pattern", () => {
  const variables = { name: "<b>$&{{count}}" };
  expect(translate("no.such", "{{appName}}: {{name}} ({{count}})", { variables, count: 5 })).toBe(
    "Lumora: <b>$&{{count}} (5)",
  );
});

test("a language may tell one from many", async () => {
  await loadLanguage("en");
  const devices = [0, 1, 2n].map((count) => translate("devices", "{{count}} 个设备", { count }));
  expect(devices).toEqual(["0 devices", "1 device", "2 devices"]);
});

test("of two languages wanted at a time the last one stays, and listeners hear of it once", async () => {
  const heard: string[] = [];
  const stop = listenToLanguage(() => heard.push(currentLanguageTag()));
  await Promise.all([loadLanguage("en"), loadLanguage("zh-Hant")]);
  await Promise.all([loadLanguage("en"), loadLanguage("zh-Hant")]);
  stop();
  expect(heard).toEqual(["zh-Hant"]);
  expect(translate("common.copy", "复制")).toBe("複製");
});

test.each([
  ["zh-CN", "zh"],
  ["zh-TW", "zh-Hant"],
  ["zh-Hant-HK", "zh-Hant"],
  ["zh-Hans-HK", "zh"],
  ["en-GB", "en"],
  ["fr", "en"],
])("a device that speaks %s gets %s", (language, tag) => {
  vi.stubGlobal("navigator", { language });
  expect(deviceLanguageTag()).toBe(tag);
  vi.unstubAllGlobals();
});
