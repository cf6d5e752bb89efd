import { expect, test } from "vitest";
import { mosaicOf } from "./mosaic";

test("each block has the mean colour of what the picture has of it", () => {
  const side = 9;
  // The last column is red and the last row is blue; all else gets brighter from left to right.
  const pixels = Array.from({ length: side * side }, (_, at) => {
    const [x, y] = [at % side, Math.floor(at / side)];
    if (y === 8) return [0, 0, 200, 255];
    return x === 8 ? [200, 0, 0, 255] : [10 * x, 10 * x, 10 * x, 255];
  });
  const data = new Uint8ClampedArray(pixels.flat());
  const mosaic = mosaicOf({ width: side, height: side, data });
  expect([mosaic.width, mosaic.height]).toEqual([2, 2]);
  const blocks = [0, 4, 8, 12].map((at) => [...mosaic.data.slice(at, at + 3)]);
  expect(blocks).toEqual([
    [35, 35, 35],
    [200, 0, 0],
    [0, 0, 200],
    [0, 0, 200],
  ]);
});
