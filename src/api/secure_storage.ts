/**
 * Small values that outlive the app. Neither their names nor what they hold can be read off the device.
 *
 * The first screen needs this: keep the protocol's schema out of here.
 */
import { base64Decode, base64Encode } from "@bufbuild/protobuf/wire";
import { type Bytes, joinBytes } from "~/base/bytes";
import { nonceLengthOf, type PayloadCipher, payloadCipher } from "~/base/cipher";
import { logError } from "~/base/log";
import { oneByOne } from "~/base/ordered";
import type { UserClientLocalStorageEncryption } from "~/dto";
import { platform } from "~/platform";

interface SecureEntry {
  readonly storedName: string;
  readonly cipher: PayloadCipher;
}

/** Each entry has a key of its own, made of the master key and its name. */
class LocalStorageCipher {
  private readonly entries = new Map<string, Promise<SecureEntry>>();

  constructor(
    private readonly algorithm: string,
    private readonly masterKey: Bytes,
  ) {}

  entry(name: string): Promise<SecureEntry> {
    const known = this.entries.get(name) ?? this.openEntry(name);
    this.entries.set(name, known);
    return known;
  }

  private async openEntry(name: string): Promise<SecureEntry> {
    const nameBytes = new TextEncoder().encode(name);
    const key = await sha256(this.masterKey, nameBytes);
    const cipher = await payloadCipher(this.algorithm, key);
    // Not random, so that the same name is found again.
    const nonce = (await sha256(nameBytes)).slice(0, nonceLengthOf(this.algorithm));
    return { storedName: base64Encode(await cipher.encrypt(nameBytes, nonce)), cipher };
  }
}

const deviceCipher = new LocalStorageCipher(
  "aes-256-cbc",
  base64Decode(import.meta.env.VITE_LOCAL_STORE_KEY),
);
let userCipher: LocalStorageCipher | undefined;

/**
 * Opens the member's storage with what the server says of it, which may be nothing special. `undefined`
 * closes it.
 */
export function setUserLocalStorageCipher(
  encryption: UserClientLocalStorageEncryption | undefined,
): void {
  if (!encryption) userCipher = undefined;
  else if (!encryption.encryptionAlgorithm) userCipher = deviceCipher;
  else {
    const { encryptionAlgorithm, encryptionKey } = encryption;
    userCipher = new LocalStorageCipher(encryptionAlgorithm, new Uint8Array(encryptionKey));
  }
}

/** Encrypting takes its time, and of two writes the later must win. */
const inTurn = oneByOne();

class SecureStorage {
  constructor(private readonly cipher: () => LocalStorageCipher | undefined) {}

  /** The value that JSON made of what was written; nothing when there is none or it can't be read. */
  read(name: string): Promise<unknown> {
    return this.withEntry(name, undefined, async ({ storedName, cipher }) => {
      const stored = platform.preferences.read(storedName);
      if (stored === undefined) return undefined;
      const text = await cipher.decrypt(base64Decode(stored));
      return JSON.parse(new TextDecoder("utf-8", { fatal: true }).decode(text));
    });
  }

  /** False when it wasn't stored. */
  write(name: string, value: unknown): Promise<boolean> {
    return this.withEntry(name, false, async ({ storedName, cipher }) => {
      const text = new TextEncoder().encode(JSON.stringify(value));
      return platform.preferences.write(storedName, base64Encode(await cipher.encrypt(text)));
    });
  }

  remove(name: string): Promise<boolean> {
    return this.withEntry(name, false, async ({ storedName }) => {
      platform.preferences.remove(storedName);
      return true;
    });
  }

  /** Tells when another window of the app has changed it. Returns the function that ends the listening. */
  listen(name: string, listener: () => void): () => void {
    return platform.preferences.listen((key) =>
      this.withEntry(name, undefined, async ({ storedName }) => {
        if (storedName === key) listener();
      }),
    );
  }

  private withEntry<T>(name: string, otherwise: T, use: (entry: SecureEntry) => Promise<T>) {
    return inTurn(async () => {
      try {
        const cipher = this.cipher();
        if (!cipher) throw new Error("nobody is signed in");
        return await use(await cipher.entry(name));
      } catch (error) {
        // Not the error itself: that of JSON quotes the text.
        logError(`stored ${name} is out of reach: ${error instanceof Error && error.name}`);
        return otherwise;
      }
    });
  }
}

/**
 * For what is needed before anyone has signed in. Whoever has the app's code has its key too, so against
 * them it only obscures.
 */
export const deviceStorage = new SecureStorage(() => deviceCipher);
/** For what belongs to the member who is signed in. The server keeps its key. */
export const memberStorage = new SecureStorage(() => userCipher);

async function sha256(...parts: Bytes[]): Promise<Bytes> {
  return new Uint8Array(await crypto.subtle.digest("SHA-256", joinBytes(parts)));
}
