import type { Bytes } from "~/base/bytes";
import { PIECE_SIZE, shortLived } from "./pieces";

/** The protocol's name for it. */
export const encryptionAlgorithm = "aes-256-ctr";
const name = "AES-CTR";
const blockSize = 16;

/** Before the encrypted content the stored file has the counter that it starts with. */
export const ivSize = blockSize;

/**
 * AES-256-CTR over a content of any size. The place of a piece tells its counter, so pieces can be
 * worked on in any order and at the same time.
 */
export class ContentCipher {
  private constructor(
    private readonly key: CryptoKey,
    private readonly iv: Bytes,
  ) {}

  /** The `iv` may still be filled in until there is something to work on. */
  static async of(key: Bytes, iv: Bytes): Promise<ContentCipher> {
    const usages: KeyUsage[] = ["encrypt", "decrypt"];
    return new ContentCipher(await crypto.subtle.importKey("raw", key, name, false, usages), iv);
  }

  /** Encrypts what is plain and decrypts what is encrypted. */
  async apply(piece: Bytes, offset: number): Promise<Bytes> {
    const intoBlock = offset % blockSize;
    const counter = this.counterAt(offset - intoBlock);
    const algorithm = { name, counter, length: 64 };
    if (!intoBlock) return new Uint8Array(await crypto.subtle.encrypt(algorithm, this.key, piece));

    const wholeBlocks = new Uint8Array(intoBlock + piece.length);
    wholeBlocks.set(piece, intoBlock);
    const result = await crypto.subtle.encrypt(algorithm, this.key, wholeBlocks);
    return new Uint8Array(result, intoBlock);
  }

  /** The same for all that begins at `offset`. Each piece can be used until the next one is asked for. */
  applyToAll(content: AsyncIterable<Bytes>, offset = 0): AsyncGenerator<Bytes> {
    return shortLived(this.results(content, offset));
  }

  /** One piece is worked on while the one before is used. */
  private async *results(content: AsyncIterable<Bytes>, offset: number): AsyncGenerator<Bytes> {
    let position = offset;
    let before: Promise<Bytes> | undefined;
    for await (const bytes of content) {
      for (let start = 0; start < bytes.length; start += PIECE_SIZE) {
        const piece = bytes.subarray(start, start + PIECE_SIZE);
        const result = this.apply(piece, position);
        position += piece.length;
        if (before) yield await before;
        before = result;
      }
    }
    if (before) yield await before;
  }

  /** Only the last 8 bytes count, and go on from 0 after their highest value. */
  private counterAt(offset: number): Bytes {
    const counter = this.iv.slice();
    const view = new DataView(counter.buffer);
    const value = view.getBigUint64(8) + BigInt(offset / blockSize);
    view.setBigUint64(8, BigInt.asUintN(64, value));
    return counter;
  }
}
