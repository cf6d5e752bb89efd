import { useSyncExternalStore } from "react";
import { deviceStorage } from "~/api/secure_storage";
import { Listeners } from "~/base/listeners";
import { logError } from "~/base/log";
import { currentLanguageTag, deviceLanguageTag, type LanguageTag, loadLanguage } from "~/base/text";

export const languageTags: readonly LanguageTag[] = ["zh", "zh-Hant", "en"];

/** "system" follows the device. */
export type LanguageSetting = LanguageTag | "system";

let setting: LanguageSetting = "system";
const listeners = new Listeners();

/** For pages that show the choice itself; texts come from `useTranslation`. */
export function useLanguageSetting(): LanguageSetting {
  return useSyncExternalStore(listeners.add, () => setting);
}

export async function setLanguage(next: LanguageSetting): Promise<void> {
  if (!(await speak(next))) return;
  if (next === "system") await deviceStorage.remove("lm.language");
  else await deviceStorage.write("lm.language", { language: next });
}

/** Speaks the language chosen before, or else that of the device. */
export async function restoreLanguage(): Promise<void> {
  const stored = (await deviceStorage.read("lm.language")) as { language?: unknown } | undefined;
  const chosen = languageTags.find((tag) => tag === stored?.language);
  await speak(chosen ?? "system").catch((error) => logError("no texts of this language", error));
}

/** False when another language was wanted meanwhile. */
async function speak(next: LanguageSetting): Promise<boolean> {
  const tag = next === "system" ? deviceLanguageTag() : next;
  await loadLanguage(tag);
  if (currentLanguageTag() !== tag) return false;
  // Chinese characters look different in each script, and the browser picks the font by this.
  document.documentElement.lang = tag === "zh" ? "zh-Hans" : tag;
  setting = next;
  listeners.tell();
  return true;
}
