import { expect, test } from "vitest";
import * as dto from "~/dto";
import { buildHighlightSpans } from "./highlight";

// Matches stand in brackets.
const drawn = (text: string, positions: [begin: number, length: number][], elide: boolean) => {
  const positionList = positions.map(([begin, length]) => ({
    begin: BigInt(begin),
    length: BigInt(length),
  }));
  return buildHighlightSpans(dto.make(dto.HighlightTextSchema, { text, positionList }), elide)
    .map((span) => (span.matched ? `[${span.text}]` : span.text))
    .join("|");
};

test.each([
  ["abc", [], true, "abc"],
  ["abcd", [[0, 1], [2, 1]], true, "[a]|b|[c]|d"], // biome-ignore format: one row
  ["0123456789x", [[10, 1]], true, "0123456789|[x]"],
  ["0123456789ax", [[11, 1]], true, "...|123456789a|[x]"],
  ["0123456789ax", [[11, 1]], false, "0123456789a|[x]"],
  ["", [], true, ""],
] as [string, [number, number][], boolean, string][])("%j with %j, elided %j", (...row) => {
  const [text, positions, elide, expected] = row;
  expect(drawn(text, positions, elide)).toBe(expected);
});
