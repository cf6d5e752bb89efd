/*
 * Checks the two layout functions by plain numbers: first how many tiles a page takes, then where
 * each one stands on it.
 */
import { expect, test } from "vitest";
import { gridShape, tilePlace } from "./grid_shape";

// For the phone, the bars leave 844 − 146 = 698 px. Two columns make tiles of 195 px, and three
// such rows fit.
test.each([
  ["a phone", 390, 844, 2, 3],
  ["turned sideways", 844, 390, 3, 1],
  ["a very low window", 390, 200, 2, 1],
  ["a wide one", 1600, 900, 5, 2],
])("%s takes pages of %i × %i px", (_, width, height, columns, rows) => {
  expect(gridShape(width, height)).toEqual({ columns, rows });
});

// Where the tiles of each row stand, in tiles from the middle of the page.
test.each([
  [1, "-0.5"],
  [2, "-1 0"],
  [3, "-1 0 / -0.5"],
  [4, "-1 0 / -1 0"],
  [7, "-1 0 / -1 0 / -1 0 | -0.5"],
])("%i tiles on a phone: %s", (count, expected) => {
  const places = Array.from({ length: count }, (_, index) =>
    tilePlace(index, count, { columns: 2, rows: 3 }),
  );
  // Writes the places as text: " | " begins a page, " / " a row, and a space parts neighbours.
  const text = places.map(({ page, x, y }, index) => {
    const before = places[index - 1];
    const gap = !before ? "" : before.page !== page ? " | " : before.y !== y ? " / " : " ";
    return gap + x;
  });
  expect(text.join("")).toBe(expected);
  const [first] = places;
  expect(first?.y).toBe(-(first?.down ?? 0) / 2);
});

test("five on a page of three columns stand as three and two", () => {
  const places = [0, 1, 2, 3, 4].map((index) => tilePlace(index, 5, { columns: 3, rows: 2 }));
  expect(places.map(({ x }) => x)).toEqual([-1.5, -0.5, 0.5, -1, 0]);
});
