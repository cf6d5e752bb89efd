/*
 * Runs browserName over user agents that name several browsers or systems at once, and one that
 * names none.
 */
import { expect, test } from "vitest";
import { browserName } from "./browser_name";

const webKit = "AppleWebKit/605.1.15 (KHTML, like Gecko)";

// Edge's string also matches Chrome and Safari, and Android's also Linux, so these rows depend on
// the lookup order.
test.each([
  ["Chrome · Linux", `(X11; Linux x86_64) ${webKit} Chrome/131.0.0.0 Safari/537.36`],
  ["Chrome · Android", `(Linux; Android 10; K) ${webKit} Chrome/131.0.0.0 Mobile Safari/537.36`],
  ["Edge · Windows", `(Windows NT 10.0; Win64; x64) ${webKit} Chrome/131.0 Safari/537 Edg/131.0`],
  ["Safari · iPhone", `(iPhone; CPU iPhone OS 18_1 like Mac OS X) ${webKit} Mobile/1 Safari/604.1`],
  ["Firefox · macOS", "(Macintosh; Intel Mac OS X 10.15; rv:132.0) Gecko/20100101 Firefox/132.0"],
  ["", "something else"],
])("%s", (name, userAgent) => {
  expect(browserName(`Mozilla/5.0 ${userAgent}`)).toBe(name);
});
