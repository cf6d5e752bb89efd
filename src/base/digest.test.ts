/*
 * Pins the digests to fixed values, and the rules for salts and unknown names on which the
 * password hash relies.
 */
import { expect, test } from "vitest";
import { hashByAlgorithm, passwordHash } from "./digest";

const utf8 = (text: string) => new TextEncoder().encode(text);

// The salt counts only with the "-salt" ending, so "sha256" with a salt gives the same digest as
// without. Unknown names give "" instead of failing.
test.each([
  ["md5", "", "900150983cd24fb0d6963f7d28e17f72"],
  ["sha1", "", "a9993e364706816aba3e25717850c26c9cd0d89d"],
  ["sha256", "", "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad"],
  ["sha256", "salt", "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad"],
  ["sha256-salt", "", "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad"],
  ["sha512", "", ""],
  ["", "salt", ""],
])("abc by %j with salt %j", async (algorithm, salt, digest) => {
  expect(await hashByAlgorithm(utf8("abc"), algorithm, salt)).toBe(digest);
});

test.each(["md5", "sha1", "sha256"])(
  "%s-salt digests the text with the salt behind it",
  async (name) => {
    expect(await hashByAlgorithm(utf8("abc"), `${name}-salt`, "def")).toBe(
      await hashByAlgorithm(utf8("abcdef"), name),
    );
  },
);

// `hashByAlgorithm` answers "" here, and without the check that would go out in the place of the
// password.
test.each(["", "sha512"])(
  "a password is never sent as the digest that %j doesn't give",
  async (name) => {
    await expect(passwordHash("secret", name, "")).rejects.toThrow("can't be digested");
  },
);
