/** A client-made id: the time in base 36 and ten random digits. */
export function newClientId(): string {
  const digits = Array.from({ length: 10 }, () => Math.floor(Math.random() * 10));
  return Date.now().toString(36) + digits.join("");
}

const alphanumerics = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

/** Letters and digits that nobody can guess. */
export function randomAlnum(count: number): string {
  let text = "";
  while (text.length < count) {
    // 248 is the highest multiple of 62 in a byte: what lies above would favour the first letters.
    for (const byte of randomBytes(count - text.length)) {
      if (byte < 248) text += alphanumerics[byte % 62];
    }
  }
  return text;
}

export function randomBytes(count: number): Uint8Array<ArrayBuffer> {
  return crypto.getRandomValues(new Uint8Array(count));
}
