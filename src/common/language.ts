import { secureStorageRead, secureStorageRemove, secureStorageWrite } from "../api/secure_storage";
import { logError } from "../base/log";
import { deviceLanguageTag, type LanguageTag, loadLanguage } from "../base/text";

export const languageTags: readonly LanguageTag[] = ["zh", "zh-Hant", "en"];

/** "system" follows the device. */
export type LanguageSetting = LanguageTag | "system";

let setting: LanguageSetting = "system";

export function currentLanguageSetting(): LanguageSetting {
  return setting;
}

export async function setLanguage(next: LanguageSetting): Promise<void> {
  await apply(next);
  if (next === "system") await secureStorageRemove("lm.language");
  else await secureStorageWrite("lm.language", { language: next });
}

/** Speaks the language chosen before, or else that of the device. */
export async function restoreLanguage(): Promise<void> {
  const stored = (await secureStorageRead("lm.language")) as { language?: unknown } | undefined;
  const chosen = languageTags.find((tag) => tag === stored?.language);
  await apply(chosen ?? "system").catch((error) => logError("no texts of this language", error));
}

async function apply(next: LanguageSetting): Promise<void> {
  const tag = next === "system" ? deviceLanguageTag() : next;
  await loadLanguage(tag);
  setting = next;
  // Chinese characters look different in each script, and the browser picks the font by this.
  document.documentElement.lang = tag === "zh" ? "zh-Hans" : tag;
}
