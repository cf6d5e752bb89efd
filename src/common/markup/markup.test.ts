/*
 * Checks how textUrlSplit finds links and how msgTextTokenize cuts a message text, with the
 * results flattened so that a row shows a whole outcome.
 */
import { expect, test } from "vitest";
import { textUrlSplit } from "./link";
import { msgTextTokenize } from "./tokenize";

// Links stand in brackets.
const links = (text: string) =>
  textUrlSplit(text)
    .map((piece) => (piece.isUrl ? `[${piece.text}]` : piece.text))
    .join("|");

// The same address with and without a scheme shows that numeric hosts and unlisted domains need
// one.
test.each([
  ["go a.io now", "go |[a.io]| now"],
  ["a.io.", "a.io."],
  ["(https://a.com)", "(https://a.com)"],
  ["1.2.3.4:80/x", "1.2.3.4:80/x"],
  ["http://1.2.3.4:80/x", "[http://1.2.3.4:80/x]"],
  ["看a.com，好", "看|[a.com]|，好"],
  ["A.COM http://A.COM", "A.COM |[http://A.COM]"],
  ["a.nosuch ftp://a.nosuch/b?c=d#e", "a.nosuch |[ftp://a.nosuch/b?c=d#e]"],
  ["", ""],
])("links in %j: %j", (text, expected) => expect(links(text)).toBe(expected));

const pieces = (text: string) =>
  msgTextTokenize(text).map(
    ({ type, text }) => `${type.replace("RenderMsgTextType.", "")} ${text}`,
  );

// "$01" comes out as a brace, while an emoji without an id and a user token stay text.
test.each([
  ["a  b", ["TEXT a", "SPACE   ", "TEXT b"]],
  ["x\n\n{{emoji:e1}}", ["TEXT x", "NEW_LINE \n\n", "EMOJI e1"]],
  ["{{mention:all}}{{attach:0}}", ["MENTION all", "IMAGE 0"]],
  ["{{emoji:}}{{user:u1}}", ["TEXT {{emoji:}}{{user:u1}}"]],
  ["$01 a.io", ["TEXT {", "SPACE  ", "URL a.io"]],
  ["", []],
])("a message text %j", (text, expected) => expect(pieces(text)).toEqual(expected));

test("a message may have any number of words", () => {
  // Each "a " gives a word and a space, so 200,000 of them make 400,000 pieces; the empty part
  // after the last space adds none.
  expect(msgTextTokenize("a ".repeat(200_000))).toHaveLength(400_000);
});
