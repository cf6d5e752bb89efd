import { type Bytes, joinBytes } from "./bytes";

/** The SHA-256 digest in lower-case hexadecimal. */
export async function digestToText(bytes: Bytes): Promise<string> {
  return hexOf(await crypto.subtle.digest("SHA-256", bytes));
}

/**
 * The digest by the algorithm that the server names, in lower-case hexadecimal; "" for a name we
 * don't know. The salt counts only for names that end in "-salt".
 */
export async function hashByAlgorithm(bytes: Bytes, algorithm: string, salt = ""): Promise<string> {
  const [name, salted] = algorithm.split(/(-salt)$/);
  const input = salted ? joinBytes([bytes, new TextEncoder().encode(salt)]) : bytes;
  switch (name) {
    case "md5": {
      const { md5 } = await import("hash-wasm"); // browsers don't have this one
      return md5(input);
    }
    case "sha1":
      return hexOf(await crypto.subtle.digest("SHA-1", input));
    case "sha256":
      return digestToText(input);
    default:
      return "";
  }
}

/** Of a new one. Which ones are good otherwise, the server knows. */
export const minPasswordLength = 8;

/** What the server gets in the place of a password. Fails when it wants a digest that we don't know. */
export async function passwordHash(password: string, algorithm: string, salt: string) {
  const hash = await hashByAlgorithm(new TextEncoder().encode(password), algorithm, salt);
  if (!hash) throw new Error(`passwords can't be digested by "${algorithm}"`);
  return hash;
}

function hexOf(bytes: ArrayBuffer): string {
  return Array.from(new Uint8Array(bytes), (byte) => byte.toString(16).padStart(2, "0")).join("");
}
