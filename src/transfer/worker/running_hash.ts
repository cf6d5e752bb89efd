import { createMD5, createSHA1, createSHA256, type IHasher } from "hash-wasm";
import type { Bytes } from "~/base/bytes";
import { piecesOf } from "./pieces";

const hashers = { md5: createMD5, sha1: createSHA1, sha256: createSHA256 };

/**
 * Those of this thread. A page gets little more than a hundred, with all its threads, so whatever runs
 * at the same time takes turns.
 */
const shared = new Map<string, Promise<IHasher>>();

/** A digest that takes the content piece by piece; the browser's own want all of it at once. */
export class RunningHash {
  private constructor(
    private readonly hasher: IHasher,
    private state = hasher.init().save(),
  ) {}

  static async of(algorithm: string): Promise<RunningHash> {
    if (!isKnownHash(algorithm)) throw new Error("invalid hash algorithm");
    const hasher = shared.get(algorithm) ?? hashers[algorithm]();
    shared.set(algorithm, hasher);
    try {
      return new RunningHash(await hasher);
    } catch (error) {
      shared.delete(algorithm); // there may be room for one later
      throw error;
    }
  }

  update(bytes: Bytes): void {
    this.state = this.hasher.load(this.state).update(bytes).save();
  }

  digest(): string {
    return this.hasher.load(this.state).digest();
  }
}

export function isKnownHash(algorithm: string): algorithm is keyof typeof hashers {
  return Object.hasOwn(hashers, algorithm);
}

export async function digestOf(content: Blob, algorithm: string): Promise<string> {
  const hash = await RunningHash.of(algorithm);
  for await (const bytes of piecesOf(content)) hash.update(bytes);
  return hash.digest();
}
