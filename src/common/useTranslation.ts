import { useSyncExternalStore } from "react";
import {
  currentLanguageTag,
  type LanguageTag,
  listenToLanguage,
  type Translate,
  translator,
} from "~/base/text";

/** The texts below `prefix`; the view is drawn again when the language changes. */
export function useTranslation(prefix: string): { t: Translate; languageTag: LanguageTag } {
  return { languageTag: useLanguageTag(), t: translator(prefix) };
}

export function useLanguageTag(): LanguageTag {
  return useSyncExternalStore(listenToLanguage, currentLanguageTag);
}
