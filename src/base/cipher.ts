import { type Bytes, joinBytes } from "./bytes";
import { randomBytes } from "./id";

/** AES-256 by the names that the protocol has for its modes. */
const modes = {
  "aes-256-cbc": { name: "AES-CBC", nonceLength: 16 },
  "aes-256-gcm": { name: "AES-GCM", nonceLength: 12 },
};

/** Encrypts whole values. The result is the nonce and what it was encrypted to. */
export interface PayloadCipher {
  encrypt(plain: Bytes, nonce?: Bytes): Promise<Bytes>;
  /** Fails on data of another key or mode wherever the mode can tell. */
  decrypt(data: Bytes): Promise<Bytes>;
}

export async function payloadCipher(algorithm: string, keyBytes: Bytes): Promise<PayloadCipher> {
  const { name, nonceLength } = modeOf(algorithm);
  const key = await crypto.subtle.importKey("raw", keyBytes, name, false, ["encrypt", "decrypt"]);
  return {
    async encrypt(plain, nonce = randomBytes(nonceLength)) {
      const encrypted = await crypto.subtle.encrypt({ name, iv: nonce }, key, plain);
      return joinBytes([nonce, new Uint8Array(encrypted)]);
    },
    async decrypt(data) {
      const iv = data.subarray(0, nonceLength);
      const encrypted = data.subarray(nonceLength);
      return new Uint8Array(await crypto.subtle.decrypt({ name, iv }, key, encrypted));
    },
  };
}

export function nonceLengthOf(algorithm: string): number {
  return modeOf(algorithm).nonceLength;
}

function modeOf(algorithm: string) {
  if (!Object.hasOwn(modes, algorithm)) throw new Error("invalid encrypted algorithm");
  return modes[algorithm as keyof typeof modes];
}
