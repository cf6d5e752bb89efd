/*
 * Tries the size limit of unpacking from both sides: 1 MB passes, 65 MB is just over the 64
 * allowed.
 */
import { gzipSync } from "node:zlib";
import { expect, test } from "vitest";
import { gzipDecode } from "./gzip";

const MB = 1024 * 1024;

test.each([
  [1, "taken"],
  [65, "the data is too large"],
])("data that unpacks to %i MB: %s", async (size, expected) => {
  const data = new Uint8Array(gzipSync(Buffer.alloc(size * MB), { level: 1 }));
  // Failures become their message, so one comparison serves both rows.
  const outcome = gzipDecode(data).then(({ length }) => (length === size * MB ? "taken" : length));
  expect(await outcome.catch(({ message }) => message)).toBe(expected);
});
