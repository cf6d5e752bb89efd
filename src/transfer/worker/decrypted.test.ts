/*
 * Builds stored files with Node's ciphers and checks that `decrypted` gives their content back, or
 * refuses them once they are damaged. The stored bytes are fed in pieces of a chosen size, so that
 * nonce, blocks and seal get split at many places.
 */
import { type CipherGCM, createCipheriv, randomBytes } from "node:crypto";
import { expect, test } from "vitest";
import { decrypted } from "./decrypted";

const key = new Uint8Array(randomBytes(32));

function storedBy(algorithm: string, content: Uint8Array): Uint8Array {
  const nonce = randomBytes(algorithm.endsWith("gcm") ? 12 : 16);
  const cipher = createCipheriv(algorithm, key, nonce);
  const encrypted = [cipher.update(content), cipher.final()];
  const seal = algorithm.endsWith("gcm") ? [(cipher as CipherGCM).getAuthTag()] : [];
  return Buffer.concat([nonce, ...encrypted, ...seal]);
}

async function opened(algorithm: string, stored: Uint8Array, pieceSize: number) {
  async function* pieces() {
    for (let start = 0; start < stored.length; start += pieceSize) {
      yield stored.slice(start, start + pieceSize);
    }
  }
  const content: Uint8Array[] = [];
  const contentKey = { encryptionAlgorithm: algorithm, encryptionKey: key };
  for await (const bytes of decrypted(pieces(), contentKey)) content.push(bytes.slice());
  return Buffer.concat(content);
}

test.each(["aes-256-ctr", "aes-256-cbc", "aes-256-gcm"])(
  "files encrypted with %s open, in pieces of any size",
  async (algorithm) => {
    // The sizes lie around the edges of a 16-byte block. With 0, 16 and 1024 CBC adds a whole
    // block of padding.
    for (const size of [0, 1, 15, 16, 17, 1000, 1024]) {
      const content = randomBytes(size);
      const stored = storedBy(algorithm, content);
      for (const pieceSize of [1, 13, 100, 5000]) {
        expect(await opened(algorithm, stored, pieceSize)).toEqual(content);
      }
    }
  },
);

// In CBC 1000 bytes get 8 of padding. Byte -17 ends the block before the last, so flipping its bit
// turns the final padding byte from 8 into 72, which no padding can be. The 20 bytes left of the
// GCM file are 12 of nonce and 8 more, too few for a seal of 16.
test.each([
  ["aes-256-cbc", "cut short", (stored: Uint8Array) => stored.subarray(0, -1)],
  ["aes-256-cbc", "changed", (stored: Uint8Array) => stored.with(-17, (stored.at(-17) ?? 0) ^ 64)],
  ["aes-256-gcm", "cut short", (stored: Uint8Array) => stored.subarray(0, 20)],
  ["aes-256-gcm", "changed", (stored: Uint8Array) => stored.with(500, (stored[500] ?? 0) ^ 1)],
])("a file encrypted with %s that was %s is refused", async (algorithm, _, damage) => {
  const stored = damage(storedBy(algorithm, randomBytes(1000)));
  await expect(opened(algorithm, stored, 100)).rejects.toThrow("the content");
});
