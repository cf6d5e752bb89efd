/*
 * Tests the ways into an account against a real server: a code sent to the phone, a forgotten
 * password, a second factor, and a code shown on another device. Each test gets a server of its
 * own, so a changed password or setting doesn't reach the next one. Codes are read from the
 * server's log, so sentCode has to be called before the server logs anything else.
 */
import { createHash } from "node:crypto";
import { afterEach, beforeEach, expect, test } from "vitest";
import * as dto from "~/dto";
import { type LocalServer, startServer } from "./index";
import { TestClient } from "./testing/client";

let server: LocalServer;
let log: string[];
/** Nobody is signed in on it. */
let device: TestClient;
beforeEach(async () => {
  log = [];
  server = await startServer({ log: (line) => log.push(line) });
  device = new TestClient(server.url);
});
afterEach(() => server.stop());

const phone = "+8613800138001";
/**
 * Passwords go to the server as hex digests, so the tests have to send the same form.
 */
const sha256 = (text: string) => createHash("sha256").update(text).digest("hex");
/** As the member reads it. */
const sentCode = () => /验证码 (\d{6})/.exec(log.at(-1) ?? "")?.[1] ?? "";

test("a code that was sent to the phone signs in, a guessed one doesn't", async () => {
  const { phoneCodeId } = await device.call("userLoginPhoneCodeGet", { phone });
  const code = sentCode();
  const signIn = (phoneCode: string) =>
    device.call("userLoginPhoneCodeConfirm", { phone, phoneCodeId, phoneCode });
  await expect(signIn("000000")).rejects.toThrow("验证码错误");
  expect((await signIn(code)).userAuthInfo.userAuthToken).not.toBe("");

  // With the wrong guess above these make five for the same phoneCodeId. After them even the right
  // code is refused, in the words used for a wrong one, so guessing on is of no use.
  for (let i = 0; i < 4; i++) await expect(signIn("000000")).rejects.toThrow();
  await expect(signIn(code)).rejects.toThrow("验证码错误");
});

test("who forgot his password sets another with a code, and is signed out everywhere", async () => {
  const signedIn = await TestClient.signedIn(server.url, phone);
  const { phone: offer } = await device.call("userLoginPasswordForget", { handle: "zhangsan" });
  // Whoever knows just the handle sees the number with its middle hidden: 13800138001 becomes
  // 138****8001.
  expect(offer.phoneSecure).toBe("+86138****8001");
  const { phoneCodeId } = await device.call("userPhoneCodeGet", {
    phoneAuthToken: offer.phoneAuthToken,
    phoneCodeUsage: "forget_password",
  });
  // The same proof goes with both calls below, so checking it the first time must not use up the
  // code.
  const userLoginPasswordForgetVerify = {
    handle: "zhangsan",
    method: dto.PasswordForgetMethod.USER_FORGET_LOGIN_PASSWORD_PHONE,
    phone: { phoneCodeId, phoneCode: sentCode() },
  };
  await device.call("userLoginPasswordForgetVerify", { userLoginPasswordForgetVerify });
  const newPasswordHash = sha256("another1");
  await device.call("userLoginPasswordForgetReset", {
    userLoginPasswordForgetVerify,
    newPasswordHash,
  });

  // The session from before the reset has lost its token, the old password is refused, and only
  // then is the new one tried.
  await expect(signedIn.call("userProfileGet", {})).rejects.toMatchObject({ code: 40000004 });
  await expect(device.signIn(phone, "demo1234")).rejects.toThrow("账号或密码错误");
  await device.signIn(phone, "another1");
});

test("with a second factor the password alone opens nothing", async () => {
  const owner = await TestClient.signedIn(server.url, phone);
  const enablePhone = { userTwoFactorAuth: { phone: { enablePhone: true } } };
  await owner.call("userTwoFactorAuthUpdate", enablePhone);
  const rename = { newUsername: "zhang" };
  // Being signed in isn't enough for a rename once the second factor is on; the code asks for a
  // proof first.
  await expect(owner.call("userSecretLoginUsernameUpdate", rename)).rejects.toMatchObject({
    code: 40000011,
  });

  const password = { handle: phone, passwordHash: sha256("demo1234") };
  const first = await device.call("userLoginPasswordConfirm", password);
  expect(first.needTwoFactorAuth).toBe(true);
  // The right password yields no token yet, just a phoneAuthToken with which a code can be
  // requested.
  expect(dto.isSet(first, "userAuthInfo")).toBe(false);
  const { phoneCodeId } = await device.call("userPhoneCodeGet", {
    phoneAuthToken: first.twoFactorAuthPrecheck.phone.phoneAuthToken,
    phoneCodeUsage: "two_factor_auth",
  });
  const userTwoFactorAuthVerify = {
    method: dto.TwoFactorAuthMethod.TWO_FA_PHONE,
    phone: { phoneCodeId, phoneCode: sentCode() },
  };
  // The second step repeats the password along with the code, as one request.
  const proven = { ...password, userTwoFactorAuthVerify };
  const second = await device.call("userLoginPasswordConfirm", proven);
  expect(second.userAuthInfo.userAuthToken).not.toBe("");

  // The owner's session proves itself with the same code, after which the rename that was refused
  // above goes through.
  await owner.call("userTwoFactorAuthVerify", { userTwoFactorAuthVerify });
  await owner.call("userSecretLoginUsernameUpdate", rename);
});

test("a phone lets another device in that shows a code", async () => {
  const owner = await TestClient.signedIn(server.url, phone);
  const { qrCodeUrl, qrCodeSession } = await device.call("userLoginQrCodeCreate", {});
  const status = () => device.call("userLoginQrCodeStatusGet", { qrCodeSession });
  // What the shown address answers to a POST gives the scanning phone the session that it needs
  // for the next calls.
  const answer = await fetch(`${server.url}${qrCodeUrl}`, { method: "POST" });
  expect(await answer.json()).toEqual({
    code: 0,
    data: { content_type: "USER_LOGIN_QR_CODE_URL", content: { session: qrCodeSession } },
  });

  // Scanning only tells the waiting device who is there; the token comes with the confirmation.
  await owner.call("userLoginQrCodeScan", { qrCodeSession });
  expect((await status()).scanned.userName).toBe("张三");
  await owner.call("userLoginQrCodeConfirm", { qrCodeSession, confirmLogin: true });
  const { success } = await status();
  expect(success.userAuthInfo.userId).toBe(owner.userAuthInfo.userId);
});
