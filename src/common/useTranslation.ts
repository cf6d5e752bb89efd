import { useSyncExternalStore } from "react";
import {
  currentLanguageTag,
  type LanguageTag,
  listenToLanguage,
  type Translate,
  translator,
} from "../base/text";

/** The texts below `prefix`; the view is drawn again when the language changes. */
export function useTranslation(prefix: string): { t: Translate; languageTag: LanguageTag } {
  const languageTag = useSyncExternalStore(listenToLanguage, currentLanguageTag);
  return { t: translator(prefix), languageTag };
}
