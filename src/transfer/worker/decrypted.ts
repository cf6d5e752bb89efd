import type { ContentKey } from "../messages";
import { ContentCipher, encryptionAlgorithm, ivSize } from "./content_cipher";

type Bytes = Uint8Array<ArrayBuffer>;

/** The content of a stored file, which may come in pieces of any size. */
export async function* decrypted(
  stored: AsyncIterable<Bytes>,
  key: ContentKey,
): AsyncGenerator<Bytes> {
  if (key.encryptionAlgorithm !== encryptionAlgorithm) throw new Error("invalid decrypt algorithm");
  const iv = new Uint8Array(ivSize);
  let ivLength = 0;
  let offset = 0;
  let cipher: ContentCipher | undefined;
  let before: Promise<Bytes> | undefined;
  for await (const bytes of stored) {
    const ivPart = bytes.subarray(0, ivSize - ivLength);
    iv.set(ivPart, ivLength);
    ivLength += ivPart.length;
    const encrypted = bytes.subarray(ivPart.length);
    if (encrypted.length === 0) continue;

    cipher ??= await ContentCipher.of(key.encryptionKey, iv);
    const plain = cipher.apply(encrypted, offset);
    offset += encrypted.length;
    if (before) yield await before; // so that one piece is decrypted while another is written
    before = plain;
  }
  if (before) yield await before;
}
