/*
 * Pins how the names in a card's template turn into button styles, tag colours and alignments,
 * above all names outside the known lists.
 */
import { expect, test } from "vitest";
import { cardButtonAlignment, cardButtonStyleOf, cardTagColors } from "./card_style";

test.each([
  ["primary", "outline", false],
  ["primary_filled", "primary", false],
  ["danger", "outline", true],
  ["danger_text", "text", true],
  ["danger_blinking", "secondary", false],
  ["Primary", "secondary", false],
  ["", "secondary", false],
])("a button of %o is %s, dangerous: %s", (template, kind, isDanger) => {
  expect(cardButtonStyleOf(template)).toEqual({ kind, isDanger });
});

test("names that are new to us give a plain look", () => {
  expect(cardTagColors("grey")).toEqual(cardTagColors("gray"));
  // The match is case-sensitive, so "Green" isn't found among the colours and falls back to red.
  expect(cardTagColors("Green")).toEqual(cardTagColors("red"));
  expect(["flex-end", "space-around", "inherit"].map(cardButtonAlignment)).toEqual([
    "end",
    "space-around",
    "start",
  ]);
});
