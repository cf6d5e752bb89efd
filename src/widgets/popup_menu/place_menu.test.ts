/*
 * Checks `placeMenu` with touches in different parts of a room that doesn't start at the window's
 * corner.
 */
import { expect, test } from "vitest";
import { placeMenu } from "./place_menu";

const menu = { width: 168, height: 300 };

// Third row: 385 - 168 = 217 would pass the margin, so left becomes 390 - 168 - 8 = 214.
test.each([
  ["top left: down to the right", 60, 100, "top left", 60, 100],
  ["bottom right: up to the left", 340, 700, "bottom right", 172, 400],
  ["near the right edge, above the middle", 385, 300, "top right", 214, 300],
  ["no room in the middle: moved inside", 190, 430, "bottom left", 190, 130],
])("a touch at the %s", (_, x, y, transformOrigin, left, top) => {
  // The phone-shaped frame stands in the middle of a wider window.
  const room = { left: 500, top: 50, width: 390, height: 844 };
  const place = placeMenu({ x: x + room.left, y: y + room.top }, menu, room);
  expect(place).toEqual({ left, top, transformOrigin });
});
