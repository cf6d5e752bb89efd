/** The texts of the app in the user's language. Simplified Chinese stands where a text is used. */
import { Listeners } from "./listeners";

export type LanguageTag = "zh" | "zh-Hant" | "en";
type Texts = Readonly<Record<string, string>>;

export const appName = "Lumora";

const loadTexts: Record<LanguageTag, () => Promise<Texts>> = {
  zh: () => Promise.resolve({}),
  "zh-Hant": () => import("../../locales/zh-Hant").then((module) => module.default),
  en: () => import("../../locales/en").then((module) => module.default),
};

let languageTag: LanguageTag = "zh";
let texts: Texts = {};
let lastWanted: LanguageTag = languageTag;
const translators = new Map<string, Translate>();
const listeners = new Listeners();

/** The language that texts and names are shown in. */
export function currentLanguageTag(): LanguageTag {
  return languageTag;
}

/** The language of this device, or English when we don't speak it. */
export function deviceLanguageTag(): LanguageTag {
  // Asking the browser which script a region writes would hold the first screen up.
  if (/^zh-(Hant|TW|HK|MO)\b/i.test(navigator.language)) return "zh-Hant";
  return /^zh\b/i.test(navigator.language) ? "zh" : "en";
}

/** Changes the language once its texts are here. Of several wanted at a time, the last one stays. */
export async function loadLanguage(tag: LanguageTag): Promise<void> {
  lastWanted = tag;
  const loaded = await loadTexts[tag]();
  if (tag !== lastWanted || tag === languageTag) return;
  languageTag = tag;
  texts = loaded;
  translators.clear();
  listeners.tell();
}

export const listenToLanguage = listeners.add;

type Value = string | number | bigint;

/** The names in a text's `{{placeholders}}`. */
type Names<T extends string> = T extends `${string}{{${infer Name}}}${infer Rest}`
  ? Name | Names<Rest>
  : never;

/** What a text needs to be complete; `{{appName}}` is always known. */
type Fillings<T extends string> = ("count" extends Names<T>
  ? { readonly count: Value }
  : { readonly count?: Value }) &
  ([Exclude<Names<T>, "appName" | "count">] extends [never]
    ? { readonly variables?: Readonly<Record<string, Value>> }
    : { readonly variables: Readonly<Record<Exclude<Names<T>, "appName" | "count">, Value>> });

/** Looks a text up by its key; `text` is the simplified Chinese one. */
export type Translate = <T extends string>(
  key: string,
  text: T,
  ...fillings: object extends Fillings<T> ? [Fillings<T>?] : [Fillings<T>]
) => string;

/**
 * ```ts
 * translate("common.yesterday", "昨天");
 * translate("common.notification.dot_messages_count", "[{{count}}条]", { count: 5 });
 * ```
 */
export const translate: Translate = (key, text, ...[fillings]) => {
  const { variables, count } = fillings ?? {};
  const translation = (isPlural(count) ? texts[`${key}_plural`] : undefined) ?? texts[key] ?? text;
  if (!translation.includes("{{")) return translation;
  const values: Partial<Record<string, Value>> = { appName, count, ...variables };
  return translation.replace(/\{\{(\w+)\}\}/g, (placeholder, name: string) =>
    String(values[name] ?? placeholder),
  );
};

/** Whether the language may have a text of its own for this many, under the key with "_plural". */
function isPlural(count: Value | undefined): boolean {
  return count !== undefined && count !== 1 && count !== 1n;
}

/**
 * Looks texts up below a prefix, except those that begin with "common.". It is the same function until
 * the language changes, so whatever depends on texts may depend on it.
 */
export function translator(prefix: string): Translate {
  const known = translators.get(prefix);
  if (known) return known;
  const t: Translate = (key, text, ...fillings) =>
    translate(key.startsWith("common.") ? key : `${prefix}.${key}`, text, ...fillings);
  translators.set(prefix, t);
  return t;
}
