/*
 * Checks `Crop` through its public methods: first that turning, mirroring and resetting lead back
 * to a known cut, then that long runs of mixed changes keep the frame within the picture.
 */
import { expect, test } from "vitest";
import { Crop, type CropGrip } from "./Crop";

const strip = { width: 4000, height: 100 };
const photo = { width: 3000, height: 4000 };
const corner: CropGrip = { x: -1, y: 1 };

test("four turns lead back, also of a mirrored picture, and the reset undoes everything", () => {
  // The pull takes the width from 3000 to 2000 and the move sets x to 300, so the frame is neither
  // centred nor full. A quarter turn then swaps 2000 × 4000 into 4000 × 2000.
  const begun = Crop.around(photo, false).pulled({ x: 1, y: 0 }, -1000, 0).moved(300, 0);
  for (const crop of [begun, begun.mirrored()]) {
    const turned = crop.turned();
    expect([turned.width, turned.height]).toEqual([4000, 2000]);
    const { turns, ...again } = turned.turned().turned().turned().cut;
    expect(crop.cut).toMatchObject(again);
    // Unmirrored, four turns count down to -4, and -4 % 4 is -0, which `toBe(0)` would refuse.
    expect(turns % 4).toBeCloseTo(0);
  }
  expect(begun.turned().mirrored().reset().cut).toMatchObject({ x: 0, y: 0, ...photo });
});

test.each([
  ["a photo", photo],
  ["a long strip", strip],
  ["a single pixel", { width: 1, height: 1 }],
])("the frame stays within %s, and square where it has to", (_, picture) => {
  const far = [-9000, -70, 0.4, 70, 9000];
  for (const isSquare of [true, false]) {
    let crop = Crop.around(picture, isSquare);
    // The changes pile up on one crop, so each starts from whatever the one before it left.
    for (const distance of [...far, ...far.toReversed()]) {
      for (const change of [
        () => crop.pulled(corner, distance, -distance),
        () => crop.pulled({ x: 1, y: -1 }, distance, distance / 2),
        () => crop.turned(),
        () => crop.moved(distance, distance),
        () => crop.mirrored(),
        () => crop.zoomed(distance < 0 ? 0.01 : 1.7, 0.1, 1),
      ]) {
        crop = change();
        const { x, y, width, height } = crop.cut;
        expect(Math.min(x, y)).toBeGreaterThanOrEqual(0);
        expect(Math.min(width, height)).toBeGreaterThanOrEqual(1);
        expect(x + width).toBeLessThanOrEqual(crop.size.width);
        expect(y + height).toBeLessThanOrEqual(crop.size.height);
        if (isSquare) expect(crop.width).toBeCloseTo(crop.height);
      }
    }
  }
});
