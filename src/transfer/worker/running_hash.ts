import { createMD5, createSHA1, createSHA256, type IHasher } from "hash-wasm";
import { piecesOf } from "./pieces";

const hashers = { md5: createMD5, sha1: createSHA1, sha256: createSHA256 };

/** A digest that takes the content piece by piece; the browser's own want all of it at once. */
export async function runningHash(algorithm: string): Promise<IHasher> {
  if (!isKnownHash(algorithm)) throw new Error("invalid hash algorithm");
  return (await hashers[algorithm]()).init();
}

export function isKnownHash(algorithm: string): algorithm is keyof typeof hashers {
  return Object.hasOwn(hashers, algorithm);
}

export async function digestOf(content: Blob, algorithm: string): Promise<string> {
  const hash = await runningHash(algorithm);
  for await (const bytes of piecesOf(content)) hash.update(bytes);
  return hash.digest();
}
