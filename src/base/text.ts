export type LanguageTag = "zh" | "zh-Hant" | "en";

const languageTags: readonly LanguageTag[] = ["zh", "zh-Hant", "en"];

/** The language that texts and names are shown in: the device's own, or the closest we have. */
export function currentLanguageTag(): LanguageTag {
  const locale = globalThis.navigator?.language ?? "en";
  const language = locale.split("-")[0];
  return (
    languageTags.find((tag) => tag === locale) ??
    languageTags.find((tag) => tag.split("-")[0] === language) ??
    "en"
  );
}
