/*
 * Checks how buildHighlightSpans cuts a text around its matches, with the spans joined into one
 * string so that a row shows text, order and matches together.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { buildHighlightSpans } from "./highlight";

// Matches stand in brackets.
const drawn = (text: string, positions: [begin: number, length: number][], context?: number) => {
  // The message type holds 64-bit numbers as bigint, so the plain numbers of the rows are
  // converted here.
  const positionList = positions.map(([begin, length]) => ({
    begin: BigInt(begin),
    length: BigInt(length),
  }));
  return buildHighlightSpans(dto.make(dto.HighlightTextSchema, { text, positionList }), context)
    .map((span) => (span.matched ? `[${span.text}]` : span.text))
    .join("|");
};

// In the fireman row the match begins at 8, and 8 - 2 = 6 falls inside the emoji at 2 to 6, so the
// cut moves back to 2.
test.each([
  ["abc", [], 10, "abc"],
  ["abcd", [[0, 1], [2, 1]], 10, "[a]|b|[c]|d"], // biome-ignore format: one row
  ["0123456789x", [[10, 1]], 10, "0123456789|[x]"],
  ["0123456789ax", [[11, 1]], 10, "...|123456789a|[x]"],
  ["0123456789ax", [[11, 1]], 2, "...|9a|[x]"],
  ["0123456789ax", [[11, 1]], undefined, "0123456789a|[x]"],
  ["ab👩‍🚒cx", [[8, 1]], 2, "...|👩‍🚒c|[x]"],
  ["👍cx", [[3, 1]], 2, "👍c|[x]"],
  ["", [], 10, ""],
  ["发票\u202efdp.exe", [[3, 3]], 10, "发票|[fdp]|.exe"], // would read "发票exe.pdf"
] as [string, [number, number][], number | undefined, string][])(
  "%j with %j, %j before",
  (...row) => {
    const [text, positions, context, expected] = row;
    expect(drawn(text, positions, context)).toBe(expected);
  },
);
