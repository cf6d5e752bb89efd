/*
 * Searches the sources under `src` as text, so it must run from the project's root.
 */
import { readdirSync, readFileSync } from "node:fs";
import { expect, test } from "vitest";

const read = (file: string) => readFileSync(`src/${file}`, "utf8");
const files = readdirSync("src", { recursive: true, encoding: "utf8" });

test("views take their colours and text sizes from the theme and the type scale", () => {
  // The lookahead takes only names followed by a colon, that is definitions and not uses.
  const tokens = new Set(read("common/theme.css").match(/--lm-color-[\w-]+(?=:)/g));
  expect(tokens.size).toBe(83);

  const unknown = files
    .filter((file) => /\.(css|tsx)$/.test(file))
    .flatMap((file) => read(file).match(/--lm-color-[\w-]+/g) ?? [])
    .filter((token) => !tokens.has(token));
  expect(unknown).toEqual([]);

  // Finds hex colours, `rgb(` or `rgba(` unless `from var` follows, and font sizes that begin with
  // a figure; `font-size: calc(...)` passes.
  const fixed = /^.*(#[\da-f]{3,8}\b|\brgba?\((?!from var)|font-size: *[\d.]+).*$/gim;
  const literals = files
    .filter((file) => /\.module\.css$/.test(file) && !file.startsWith("gallery"))
    .flatMap((file) => (read(file).match(fixed) ?? []).map((line) => `${file}: ${line.trim()}`));
  expect(literals, "dark mode, themes and large type don't reach these").toEqual([]);
});
