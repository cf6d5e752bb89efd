/*
 * Compares ContentCipher with Node's AES-256-CTR on random content. One test cuts the content in
 * different ways, the other lets the lower half of the counter overflow, where the two count
 * differently.
 */
import { createCipheriv, randomBytes } from "node:crypto";
import { expect, test } from "vitest";
import { ContentCipher } from "./content_cipher";

const content = new Uint8Array(randomBytes(1000));
const key = new Uint8Array(randomBytes(32));

/** Node counts with all 16 bytes; as long as the lower half doesn't overflow that is the same. */
function encryptedByNode(iv: Uint8Array, plain = content) {
  return new Uint8Array(createCipheriv("aes-256-ctr", key, iv).update(plain));
}

test.each([
  ["at once", [1000]],
  ["in single bytes at first", [1, 1, 13, 1, 984]],
  ["across blocks", [20, 300, 7, 673]],
])("a content encrypted %s is the same", async (_, sizes) => {
  // Byte 8 is the highest of the lower half. As 1 it leaves ample room for the 63 blocks of the
  // content, whatever the random bytes after it are.
  const iv = new Uint8Array(randomBytes(16)).fill(1, 8, 9);
  const cipher = await ContentCipher.of(key, iv);
  const pieces: number[] = [];
  for (const size of sizes) {
    const piece = content.slice(pieces.length, pieces.length + size);
    pieces.push(...(await cipher.apply(piece, pieces.length)));
  }
  expect(Uint8Array.from(pieces)).toEqual(encryptedByNode(iv));
});

test("the counter goes on from 0 and leaves the first half alone", async () => {
  const iv = new Uint8Array(16).fill(255);
  const cipher = await ContentCipher.of(key, iv);
  const encrypted = await cipher.apply(content, 0);

  const fromZero = new Uint8Array(16).fill(255, 0, 8);
  expect(encrypted.slice(0, 16)).toEqual(encryptedByNode(iv).slice(0, 16));
  // The second block has a lower half of 0 and an upper half still full of 255, where Node would
  // have carried over.
  expect(encrypted.slice(16)).toEqual(encryptedByNode(fromZero, content.slice(16)));
  expect(await cipher.apply(encrypted, 0)).toEqual(content);
});
