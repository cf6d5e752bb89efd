/*
 * Decides whether a login has proved itself recently enough for a delicate change, lists the ways
 * a member can prove himself, and checks the proof he sends. One-time passwords are computed here
 * from the account's secret and the world's clock, while codes sent by mail or phone are left to
 * the codes module. A failed check throws, and a passed one returns nothing. The login's provenAt
 * is only read here, so accepting a proof doesn't by itself renew it.
 */
import { createHmac, randomBytes } from "node:crypto";
import * as dto from "~/dto";
import { Refusal } from "../refusal";
import { checkCode, codeLength, hiddenAddress } from "./codes";
import type { Login } from "./login";
import type { Member } from "./member";
import { isPasswordOf } from "./password";
import type { World } from "./world";

const { TWO_FA_PASSWORD, TWO_FA_OTP, TWO_FA_EMAIL, TWO_FA_PHONE } = dto.TwoFactorAuthMethod;

const goodForMs = 10 * 60 * 1000;

export function hasSecondFactor({ account }: Member): boolean {
  const { otp, email, phone } = account.twoFactor;
  return otp.enableOtp || email.enableEmail || phone.enablePhone;
}

/** Delicate changes need a second factor of late, from those who have one. */
export function checkSecondFactor(world: World, login: Login): void {
  // The limit is strict: a proof made at 0 still counts at 599,999 ms, but no longer at 600,000.
  if (!hasSecondFactor(login.member) || login.provenAt + goodForMs > world.now()) return;
  throw new Refusal("请先完成二次验证", "verificationNeeded");
}

/** What a member may choose from to prove that it's him. Whoever signs in has given the password already. */
export function waysToProve(world: World, { account }: Member, { isSigningIn = false } = {}) {
  // The choice follows from the addresses and the secret the account holds, not from the enable
  // flags that hasSecondFactor reads. An empty address drops out of both the list and the details.
  const { email, phone, otpSecret, twoFactor } = account;
  const mail = email ? hiddenAddress(world, email) : undefined;
  const number = phone ? hiddenAddress(world, phone) : undefined;
  return {
    methodList: [
      ...(otpSecret ? [TWO_FA_OTP] : []),
      ...(mail ? [TWO_FA_EMAIL] : []),
      ...(number ? [TWO_FA_PHONE] : []),
      ...(isSigningIn ? [] : [TWO_FA_PASSWORD]),
    ],
    defaultMethod: twoFactor.defaultMethod,
    otp: { otpLength: codeLength },
    email: mail && {
      emailSecure: mail.secure,
      emailCodeLength: codeLength,
      emailAuthToken: mail.token,
    },
    phone: number && {
      phoneSecure: number.secure,
      phoneCodeLength: codeLength,
      phoneAuthToken: number.token,
    },
  };
}

export function checkProof(world: World, member: Member, proof: dto.UserTwoFactorAuthVerify): void {
  const { account } = member;
  const { method, password, otp, email, phone } = proof;
  const usage = "two_factor_auth";
  if (method === TWO_FA_EMAIL) {
    const given = { id: email.emailCodeId, code: email.emailCode };
    // The address comes from the account, not from the proof, so the client can't name another
    // one.
    checkCode(world, given, { address: account.email, usage });
  } else if (method === TWO_FA_PHONE) {
    const given = { id: phone.phoneCodeId, code: phone.phoneCode };
    checkCode(world, given, { address: account.phone, usage });
  } else {
    const { otpSecret } = account;
    // An account without a secret and an unknown method both end up falsy here, and are refused
    // like a wrong password.
    const isProven =
      method === TWO_FA_OTP
        ? otpSecret && oneTimePasswords(otpSecret, world.now()).includes(otp.otp)
        : method === TWO_FA_PASSWORD && isPasswordOf(member, password.passwordHash);
    if (!isProven) throw new Refusal("验证失败，请重试");
  }
}

export const newOtpSecret = () => randomBytes(20);

/** What authenticator apps read from a QR code. */
export function otpUri(secret: Buffer, account: string): string {
  // Leading zeros keep eight digits per byte. Twenty bytes give 160 bits, thus exactly 32 groups
  // of five; a length that isn't a multiple of five bytes would leave raw bits at the end.
  const bits = [...secret].map((byte) => byte.toString(2).padStart(8, "0")).join("");
  const base32 = bits.replace(
    /.{5}/g,
    (digit) => "ABCDEFGHIJKLMNOPQRSTUVWXYZ234567"[Number.parseInt(digit, 2)] ?? "",
  );
  return `otpauth://totp/${encodeURIComponent(account)}?secret=${base32}`;
}

/** The one of this half minute, and its neighbours: clocks differ. */
export function oneTimePasswords(secret: Buffer, now: number): string[] {
  return [-1, 0, 1].map((step) => {
    const counter = Buffer.alloc(8);
    // At 59,000 ms the division gives 1, so the three counters are 0, 1 and 2.
    counter.writeBigUInt64BE(BigInt(Math.floor(now / 30_000) + step));
    const hmac = createHmac("sha1", secret).update(counter).digest();
    // The low four bits give 0 to 15, so the four bytes read end at index 18 at the latest, within
    // the 20 bytes of a SHA-1 digest.
    const offset = (hmac.at(-1) ?? 0) & 15;
    const number = hmac.readUInt32BE(offset) & 0x7fffffff;
    // Padding keeps leading zeros, since the codes are compared as texts.
    return String(number % 10 ** codeLength).padStart(codeLength, "0");
  });
}
