import type { Bytes } from "~/base/bytes";
import type { ContentKey } from "~/transfer/messages";
import { ContentCipher, encryptionAlgorithm, ivSize } from "./content_cipher";

/** The content of a stored file, which may come in pieces of any size. */
export async function* decrypted(
  stored: AsyncIterable<Bytes>,
  key: ContentKey,
): AsyncGenerator<Bytes> {
  if (key.encryptionAlgorithm !== encryptionAlgorithm) throw new Error("invalid decrypt algorithm");
  const iv = new Uint8Array(ivSize);
  const cipher = await ContentCipher.of(key.encryptionKey, iv);
  yield* cipher.applyToAll(restAfter(iv, stored));
}

/** Fills `start` with the first bytes and gives the others. */
async function* restAfter(start: Bytes, source: AsyncIterable<Bytes>): AsyncGenerator<Bytes> {
  let filled = 0;
  for await (const bytes of source) {
    const part = bytes.subarray(0, start.length - filled);
    start.set(part, filled);
    filled += part.length;
    if (bytes.length > part.length) yield bytes.subarray(part.length);
  }
}
