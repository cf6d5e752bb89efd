/*
 * Reads the sources as plain text, gathers the keys and Chinese texts they ask for, and compares
 * these with both translation tables in each direction. Only keys written out as literals can be
 * found this way, which is why the last test forbids composed ones. Paths start at "src", so it
 * has to run from the folder above that.
 */
import { readdirSync, readFileSync } from "node:fs";
import { expect, test } from "vitest";
import english from "../../locales/en";
import traditional from "../../locales/zh-Hant";

/** A text as the code asks for it. Where several views hand `t` in, it has a key for each. */
interface Use {
  readonly keys: readonly string[];
  readonly text: string;
}

/**
 * Single-quoted strings may hold no backslash here, because `joined` only cuts their quotes off,
 * while double-quoted ones go through `JSON.parse`.
 */
const literal = String.raw`(?:"(?:[^"\\]|\\.)*"|'[^'\\]*')`;
const literals = `${literal}(?:\\s*\\+\\s*${literal})*`;
const patterns = [
  String.raw`(?:useTranslation|translator)\(\s*"(?<prefix>[^"]+)",?\s*\)`,
  String.raw`(?<handedIn>\bt: Translate\b)`,
  String.raw`\b(?<call>t|translate)\(\s*"(?<key>[^"]+)",\s*(?<text>${literals})`,
  String.raw`\bkey: "(?<listedKey>[^"]+)",\s*text: (?<listedText>${literals})`,
];

function usesIn(code: string): Use[] {
  const uses: Use[] = [];
  const prefixes: string[] = [];
  // The prefixes that `t` may stand for at this place. A `translator` call leaves just its own,
  // and a `t: Translate` parameter brings in those found so far: after "a" and "b", `t("x", …)`
  // gives "a.x" and "b.x".
  let current: readonly string[] = [];
  for (const { groups = {} } of code.matchAll(new RegExp(patterns.join("|"), "g"))) {
    const { prefix, handedIn, call, key = "", text, listedKey, listedText } = groups;
    if (prefix) {
      prefixes.push(prefix);
      current = [prefix];
    } else if (handedIn) current = prefixes;
    else if (listedKey) uses.push({ keys: [listedKey], text: joined(listedText) });
    else {
      const isWhole = call === "translate" || key.startsWith("common.");
      // With no prefix found before it the list is empty, and the use is reported as missing.
      const keys = isWhole ? [key] : current.map((before) => `${before}.${key}`);
      uses.push({ keys, text: joined(text) });
    }
  }
  return uses;
}

function joined(text = ""): string {
  const parts = text.match(new RegExp(literal, "g")) ?? [];
  return parts.map((part) => (part[0] === "'" ? part.slice(1, -1) : JSON.parse(part))).join("");
}

/**
 * `base/text.ts` is left out because the examples in its comments would count as uses.
 */
const files = readdirSync("src", { recursive: true, encoding: "utf8" }).filter(
  (file) => /\.tsx?$/.test(file) && !/\.test\.ts$|^gallery|^base.text\.ts$/.test(file),
);
const uses = files.flatMap((file) => usesIn(readFileSync(`src/${file}`, "utf8")));
/**
 * Sorted and without repeats, since a translation may order or repeat them differently.
 */
const placeholders = (text: string) => [...new Set(text.match(/\{\{\w+\}\}/g))].sort().join();

test.each([
  ["English", english],
  ["traditional Chinese", traditional],
])("every text has its %s", (_, translations) => {
  // One translated key is enough where a use has several.
  const missing = uses.filter(({ keys }) => !keys.some((key) => translations[key]));
  expect(missing, "add them to the file of your family in locales").toEqual([]);

  const known = new Set(uses.flatMap(({ keys }) => keys));
  // A plural is used when its plain key is: "devices_plural" counts as "devices".
  const unused = Object.keys(translations).filter((key) => !known.has(key.replace(/_plural$/, "")));
  expect(unused, "no view shows these any more").toEqual([]);

  const otherwiseFilled = uses.flatMap(({ keys, text }) =>
    keys.filter((key) => placeholders(translations[key] ?? text) !== placeholders(text)),
  );
  expect(otherwiseFilled, "these have other placeholders than the Chinese text").toEqual([]);
});

test("keys stand in the code as they are, so that one search finds a text", () => {
  const computed = /\b(?:t|translate)\(\s*(?:`|"[^"]*"\s*\+)/;
  expect(files.filter((file) => computed.test(readFileSync(`src/${file}`, "utf8")))).toEqual([]);
});
