import { createHash, timingSafeEqual } from "node:crypto";
import type { Member } from "./member";
import type { WorldSettings } from "./world";

type Hashing = Pick<WorldSettings, "passwordHashAlgorithm" | "passwordHashSalt">;

/** The passwords of meetings are hashed in a way of their own. */
export const roomPasswordHashing: Hashing = {
  passwordHashAlgorithm: "sha1-salt",
  passwordHashSalt: "meeting",
};

/** What a client sends in place of a password. */
export function passwordHashOf(password: string, hashing: Hashing): string {
  const { passwordHashAlgorithm, passwordHashSalt } = hashing;
  const [algorithm = "", salted] = passwordHashAlgorithm.split("-");
  return createHash(algorithm)
    .update(salted ? password + passwordHashSalt : password)
    .digest("hex");
}

/** What is kept of it: the hash alone would open the account to whoever got hold of it. */
export function digestOfHash(passwordHash: string): Buffer {
  return createHash("sha256").update(passwordHash).digest();
}

export function isPasswordOf(member: Member | undefined, passwordHash: string): boolean {
  const given = digestOfHash(passwordHash);
  // Takes the same time whether there is such a member or not.
  const expected = member?.account.passwordDigest ?? Buffer.alloc(given.length);
  return timingSafeEqual(given, expected);
}
