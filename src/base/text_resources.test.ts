import { readdirSync, readFileSync } from "node:fs";
import { expect, test } from "vitest";
import english from "../../locales/en";
import traditional from "../../locales/zh-Hant";

const files = readdirSync("src", { recursive: true, encoding: "utf8" }).filter(
  (file) => /\.tsx?$/.test(file) && !/\.test\.ts$|^gallery|^base\/text\.ts$/.test(file),
);
const used = new Map(files.flatMap((file) => textsOf(readFileSync(`src/${file}`, "utf8"))));

/** Texts by their whole keys. `t` looks below the prefix that was last asked for above it. */
function textsOf(code: string): [key: string, text: string][] {
  const texts: [string, string][] = [];
  let prefix = /(?:useTranslation|translator)\("([^"]+)"\)/.exec(code)?.[1];
  const call =
    /(?:useTranslation|translator)\("(?<scope>[^"]+)"\)|\b(?<look>t|translate)\(\s*"(?<key>[^"]+)",\s*(?<text>"(?:[^"\\]|\\.)*")/g;
  for (const { groups = {} } of code.matchAll(call)) {
    const { scope, look, key = "", text = '""' } = groups;
    if (scope) prefix = scope;
    else {
      const isWhole = look === "translate" || key.startsWith("common.");
      texts.push([isWhole ? key : `${prefix}.${key}`, JSON.parse(text)]);
    }
  }
  return texts;
}

const placeholders = (text = "") => new Set(text.match(/\{\{\w+\}\}/g));

test.each([
  ["English", english],
  ["traditional Chinese", traditional],
])("every text has its %s", (_, translations) => {
  const missing = [...used.keys()].filter((key) => !translations[key]);
  expect(missing, "add them to the file of your family in locales").toEqual([]);

  const unused = Object.keys(translations).filter((key) => !used.has(key.replace(/_plural$/, "")));
  expect(unused, "no view shows these any more").toEqual([]);

  for (const [key, text] of used) {
    expect(placeholders(translations[key]), key).toEqual(placeholders(text));
  }
});

test("keys stand in the code as they are, so that one search finds a text", () => {
  const computed = files.filter((file) =>
    /\b(?:t|translate)\(\s*[^"\s)]/.test(readFileSync(`src/${file}`, "utf8")),
  );
  expect(computed).toEqual([]);
});
