/*
 * Checks isTablet with a phone, a tablet, and sizes that are missing or zero.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { isTablet } from "./device_icon";

// The second row is about 6.7 by 10.7 inches, a diagonal of 12.6.
test.each([
  ["1080x2400", "420x420", false],
  ["1600x2560", "240x240", true],
  ["", "", false],
  ["1600x2560", "0x0", false],
])("%s pixels at %s per inch: a tablet %s", (screenResolution, screenDpi, expected) => {
  expect(isTablet(dto.make(dto.DeviceInfoSchema, { screenResolution, screenDpi }))).toBe(expected);
});
