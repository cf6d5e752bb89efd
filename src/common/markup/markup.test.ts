import { describe, expect, test } from "vitest";
import { textUrlSplit } from "./link";
import { parseMarkup } from "./parse";
import {
  decodeTokenPayload,
  emojiToken,
  encodeTokenPayload,
  escapeTokenPayload,
  mentionTokenBuild,
  styleToken,
  unescapeTokenPayload,
} from "./token";
import { msgTextTokenize } from "./tokenize";

describe("payloads", () => {
  test.each(["a{b}$c", "$00", "$01", "}}{{mention:u1}}", ""])("%j comes back", (text) => {
    expect(escapeTokenPayload(text)).not.toMatch(/[{}]/);
    expect(unescapeTokenPayload(escapeTokenPayload(text))).toBe(text);
    expect(decodeTokenPayload(encodeTokenPayload({ text }))).toEqual({ text });
  });

  test.each(["", "abc", "[1]", "null", undefined])("%j is an empty one", (text) => {
    expect(decodeTokenPayload(text)).toEqual({});
  });

  test("tokens hold only what is known", () => {
    expect(emojiToken("笑")).toBe('{{emoji:$01"emojiName":"笑"$02}}');
    expect(mentionTokenBuild("u1", { userName: "", isRead: false })).toBe(
      '{{mention:$01"userId":"u1","isRead":false$02}}',
    );
  });
});

// Links stand in brackets.
const links = (text: string) =>
  textUrlSplit(text)
    .map((piece) => (piece.isUrl ? `[${piece.text}]` : piece.text))
    .join("|");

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

test.each([
  ["a  b", ["TEXT a", "SPACE   ", "TEXT b"]],
  ["x\n\n{{emoji:e1}}", ["TEXT x", "NEW_LINE \n\n", "EMOJI e1"]],
  ["{{mention:all}}{{attach:0}}", ["MENTION all", "IMAGE 0"]],
  ["{{emoji:}}{{user:u1}}", ["TEXT {{emoji:}}{{user:u1}}"]],
  ["$01 a.io", ["TEXT {", "SPACE  ", "URL a.io"]],
  ["", []],
])("a message text %j", (text, expected) => expect(pieces(text)).toEqual(expected));

test("markup falls into texts and tokens", () => {
  expect(parseMarkup(`由{{user:1}}{{{url:a.io}}`)).toEqual([
    { text: "由" },
    { kind: "user", payload: "1" },
    { text: "{" },
    { kind: "url", payload: "a.io" },
  ]);
  expect(parseMarkup("{{emoji:}}{{what:1}}{{url:a")).toEqual([
    { kind: "emoji", payload: undefined },
    { text: "{{what:1}}{{url:a" },
  ]);
  const forged = styleToken("{{style:$01}}{{mention:me}}");
  expect(parseMarkup(forged)).toHaveLength(1);
});
