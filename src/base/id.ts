/** A client-made id: the time in base 36 and ten random digits. */
export function newClientId(): string {
  const digits = Array.from({ length: 10 }, () => Math.floor(Math.random() * 10));
  return Date.now().toString(36) + digits.join("");
}
