/*
 * Checks `placeBeside` with anchors written relative to the room as x, y, width and height;
 * touches leave out the size.
 */
import { expect, test } from "vitest";
import { placeBeside } from "./place_beside";

// The phone-shaped frame stands in the middle of a wider window.
const room = { left: 500, top: 50, width: 390, height: 844 };
/**
 * In this room its left edge can be at most 150 (390 - 240) and its top at most 344 (844 - 500),
 * which is where the row in the middle sends it.
 */
const menu = { width: 240, height: 500 };

test.each([
  ["a touch top left: down to the right", [60, 100], "top left", 60, 104],
  ["a touch bottom right: up to the left", [340, 700], "bottom right", 100, 196],
  ["a touch in the middle, where it doesn't fit: moved inside", [190, 430], "bottom left", 150, 0],
  ["a button in the header: below it, flush with its end", [334, 0, 56, 56], "top right", 150, 60],
  ["a row in the middle: clear of its beginning", [60, 380, 0, 68], "top left", 150, 344],
  ["a row near the end: above it", [0, 780, 390, 64], "bottom left", 0, 276],
])("%s", (_, [x = 0, y = 0, width = 0, height = 0], transformOrigin, left, top) => {
  const anchor = { left: room.left + x, top: room.top + y, width, height };
  const place = placeBeside(anchor, menu, room);
  expect({ ...place, left: place.left - room.left, top: place.top - room.top }).toEqual({
    left,
    top,
    transformOrigin,
  });
});
