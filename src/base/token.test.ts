/*
 * Checks that payloads survive escaping, that markup splits into texts and tokens, and that plain
 * text in a message can't turn into a token. Most cases go through a writer and back through its
 * reader, so the two must stay in step.
 */
import { describe, expect, test } from "vitest";
import {
  decodeTokenPayload,
  emojiToken,
  encodeTokenPayload,
  escapeTokenPayload,
  mentionTokenBuild,
  parseMarkup,
  parseMsgText,
  styleToken,
  unescapeTokenPayload,
  writeMsgText,
} from "./token";

describe("payloads", () => {
  // "$01" is stored as "$001"; since "$00" is undone last, it comes back as "$01" and not as a
  // brace.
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

test("markup falls into texts and tokens", () => {
  expect(parseMarkup(`由{{user:1}}{{{url:a.io}}`)).toEqual([
    { text: "由" },
    { kind: "user", payload: "1" },
    { text: "{" },
    { kind: "url", payload: "a.io" },
  ]);
  // An empty payload, an unknown kind and a missing end: none cuts the text, so it stays one
  // piece.
  const malformed = "{{emoji:}}{{what:1}}{{url:a";
  expect(parseMarkup(malformed)).toEqual([{ text: malformed }]);
  const forged = styleToken("{{style:$01}}{{mention:me}}");
  expect(parseMarkup(forged)).toHaveLength(1);
});

// In the second row no part is a token alone, but joined they are, so neighbouring texts must be
// disarmed together.
test.each([
  [["{{mention:all}}"]],
  [["{{mention:", "all}", "}"]],
  [["{{{emoji:", "e1}}}}"]],
  [["{{attach:0}}", { kind: "emoji", payload: "e1" }, "{{mention:all}}"]],
] as const)("a message text holds only the tokens that were put into it: %j", (parts) => {
  const pieces = parts.map((part) => (typeof part === "string" ? { text: part } : part));
  const read = parseMsgText(writeMsgText(pieces));
  expect(read.filter((piece) => "kind" in piece)).toEqual(
    pieces.filter((piece) => "kind" in piece),
  );
});
