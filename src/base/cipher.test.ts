/*
 * Checks payload encryption against Node's own AES for both modes, so that the layout of nonce and
 * ciphertext stays readable to others, and that unknown mode names fail.
 */
import { createCipheriv } from "node:crypto";
import { expect, test } from "vitest";
import { payloadCipher } from "./cipher";

const key = Uint8Array.from({ length: 32 }, (_, i) => i);
const plain = new TextEncoder().encode("a text that is longer than one block");

test.each([
  ["aes-256-cbc", 16],
  ["aes-256-gcm", 12],
])("%s: nonce, then what every other implementation makes of it", async (name, nonceLength) => {
  const cipher = await payloadCipher(name, key);
  const data = await cipher.encrypt(plain);

  const other = createCipheriv(name as "aes-256-gcm", key, data.subarray(0, nonceLength));
  const parts = [other.update(plain), other.final()];
  // Web Crypto leaves the GCM tag at the end of the ciphertext, while Node hands it out apart.
  if (name === "aes-256-gcm") parts.push(other.getAuthTag());
  expect(Buffer.from(data.subarray(nonceLength))).toEqual(Buffer.concat(parts));

  expect(await cipher.decrypt(data)).toEqual(plain);
  expect(await cipher.encrypt(plain)).not.toEqual(data);
});

// Each object inherits "toString", so a plain lookup would find something.
test("a name from nowhere is refused", async () => {
  await expect(payloadCipher("toString", key)).rejects.toThrow("invalid encrypted algorithm");
});
