/** What each choice is called, on its own page and on the one that leads there. */

import { translate } from "~/base/text";
import type { ColorTheme, ThemeMode } from "~/common/appearance";
import type { LanguageSetting } from "~/common/language";
import type { Settings } from "~/store/records";

/** Each language by the name that those who speak it know. */
export const languageNames = (): Record<LanguageSetting, string> => ({
  system: translate("common.language.system", "跟随系统"),
  zh: "简体中文",
  "zh-Hant": "繁體中文",
  en: "English",
});

export const themeModeNames = (): Record<ThemeMode, string> => ({
  system: translate("common.theme_mode.system", "跟随系统"),
  light: translate("common.theme_mode.light", "浅色"),
  dark: translate("common.theme_mode.dark", "深色"),
});

export const themeNames = (): Record<ColorTheme, string> => ({
  "red-lumora": translate("common.theme.red-lumora", "故宫红"),
  "blue-lumora": translate("common.theme.blue-lumora", "商务蓝"),
  "green-lumora": translate("common.theme.green-lumora", "翡翠绿"),
  "gray-lumora": translate("common.theme.gray-lumora", "极简灰"),
});

export const autoLoadNames = (): Record<Settings["mobileAutoLoadOriginalImage"], string> => ({
  all: translate("common.auto_load_original_setting.all", "任何网络下"),
  wifi: translate("common.auto_load_original_setting.wifi", "仅 WiFi 网络下"),
  none: translate("common.auto_load_original_setting.none", "从不"),
});
