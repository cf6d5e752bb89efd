import type { Bytes } from "./bytes";

const digits = "0123456789";
const letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";

/** A client-made id: the time in base 36 and ten random digits. */
export function newClientId(): string {
  return Date.now().toString(36) + randomText(digits, 10);
}

/** Letters and digits that nobody can guess. */
export function randomAlnum(count: number): string {
  return randomText(letters + digits, count);
}

function randomText(alphabet: string, count: number): string {
  // Bytes beyond the last whole alphabet would favour its first characters.
  const limit = 256 - (256 % alphabet.length);
  let text = "";
  while (text.length < count) {
    for (const byte of randomBytes(count - text.length)) {
      if (byte < limit) text += alphabet[byte % alphabet.length];
    }
  }
  return text;
}

export function randomBytes(count: number): Bytes {
  return crypto.getRandomValues(new Uint8Array(count));
}
