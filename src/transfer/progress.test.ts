/*
 * Feeds pairs of byte counts, an empty total among them, to the percentage and the size text.
 */
import { expect, test } from "vitest";
import { ProgressData, progressPercent, progressSizes } from "./progress";

test.each([
  [0, 0, 0, "0 B / 0 B"],
  [512, 1536, 33, "512 B / 1.5 KB"],
  [3 * 1024 ** 3, 2 * 1024 ** 3, 100, "3.0 GB / 2.0 GB"], // a file that grew on its way
])("%d of %d bytes are %d %%: %s", (loaded, total, percent, sizes) => {
  const progress = new ProgressData({ loaded, total });
  // 512 of 1536 gives 33.33…, and `toBe` compares exactly, hence the rounding.
  expect(Math.round(progressPercent(progress))).toBe(percent);
  expect(progressSizes(progress)).toBe(sizes);
});
