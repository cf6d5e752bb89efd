import { GHASH } from "@noble/ciphers/_polyval.js";
import { type Bytes, joinBytes } from "~/base/bytes";
import type { ContentKey } from "~/transfer/messages";
import { ContentCipher, encryptionAlgorithm, ivSize } from "./content_cipher";

const BLOCK_SIZE = 16;

type Decrypt = (stored: AsyncIterable<Bytes>, key: Bytes) => AsyncGenerator<Bytes>;

/** By the protocol's names. We send files in the first way only, other clients have others. */
const ways: Readonly<Record<string, Decrypt>> = {
  [encryptionAlgorithm]: decryptedCtr,
  "aes-256-cbc": decryptedCbc,
  "aes-256-gcm": decryptedGcm,
};

/** The content isn't what it was when it was stored. */
export class DamagedContent extends Error {}

/** The content of a stored file, which may come in pieces of any size. */
export function decrypted(
  stored: AsyncIterable<Bytes>,
  { encryptionAlgorithm, encryptionKey }: ContentKey,
): AsyncGenerator<Bytes> {
  const way = Object.hasOwn(ways, encryptionAlgorithm) && ways[encryptionAlgorithm];
  if (!way) throw new Error("invalid decrypt algorithm");
  return way(stored, encryptionKey);
}

async function* decryptedCtr(stored: AsyncIterable<Bytes>, key: Bytes): AsyncGenerator<Bytes> {
  const iv = new Uint8Array(ivSize);
  const cipher = await ContentCipher.of(key, iv);
  yield* cipher.applyToAll(restAfter(iv, stored));
}

async function* decryptedCbc(stored: AsyncIterable<Bytes>, key: Bytes): AsyncGenerator<Bytes> {
  const name = "AES-CBC";
  const cbcKey = await crypto.subtle.importKey("raw", key, name, false, ["encrypt", "decrypt"]);
  let iv = new Uint8Array(BLOCK_SIZE);
  const last = new Uint8Array(BLOCK_SIZE);
  for await (const blocks of allBefore(last, restAfter(iv, stored))) {
    if (blocks.length % BLOCK_SIZE > 0) throw new DamagedContent("the content is cut off");
    const nextIv = blocks.slice(-BLOCK_SIZE);
    // The browser wants an end everywhere. That of an empty content adds nothing.
    const end = await crypto.subtle.encrypt({ name, iv: nextIv }, cbcKey, new Uint8Array());
    const ended = joinBytes([blocks, new Uint8Array(end)]);
    yield new Uint8Array(await crypto.subtle.decrypt({ name, iv }, cbcKey, ended));
    iv = nextIv;
  }
  const rest = await crypto.subtle.decrypt({ name, iv }, cbcKey, last).catch(() => {
    throw new DamagedContent("the content has no proper end");
  });
  yield new Uint8Array(rest);
}

/**
 * The browser's own wants the whole content at once. It is the counter mode, from the second block on,
 * and the first one seals a digest of what is stored.
 */
async function* decryptedGcm(stored: AsyncIterable<Bytes>, key: Bytes): AsyncGenerator<Bytes> {
  const counter = new Uint8Array(BLOCK_SIZE).fill(1, -1);
  const cipher = await ContentCipher.of(key, counter);
  const zeros = new Uint8Array(BLOCK_SIZE);
  const digest = new GHASH(await (await ContentCipher.of(key, zeros)).apply(zeros, 0));
  const seal = new Uint8Array(BLOCK_SIZE);
  let size = 0;
  async function* digested() {
    for await (const bytes of allBefore(seal, restAfter(counter.subarray(0, 12), stored))) {
      digest.update(bytes);
      size += bytes.length;
      yield bytes;
    }
  }
  yield* cipher.applyToAll(digested(), BLOCK_SIZE);

  const sizes = new Uint8Array(BLOCK_SIZE);
  new DataView(sizes.buffer).setBigUint64(8, BigInt(size) * 8n);
  const expected = await cipher.apply(new Uint8Array(digest.update(sizes).digest()), 0);
  if (seal.some((byte, index) => byte !== expected[index])) {
    throw new DamagedContent("the content doesn't match its seal");
  }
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

/** Fills `end` with the last bytes and gives the others. All but the last piece are of whole blocks. */
async function* allBefore(end: Bytes, source: AsyncIterable<Bytes>): AsyncGenerator<Bytes> {
  let held = new Uint8Array();
  for await (const bytes of source) {
    const all = joinBytes([held, bytes]);
    const free = Math.max(0, all.length - end.length);
    const whole = free - (free % BLOCK_SIZE);
    if (whole > 0) yield all.subarray(0, whole);
    held = all.slice(whole);
  }
  if (held.length < end.length) throw new DamagedContent("the content is too short");
  if (held.length > end.length) yield held.subarray(0, -end.length);
  end.set(held.subarray(-end.length));
}
