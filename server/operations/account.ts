/*
 * Activates accounts, recovers forgotten passwords and changes the login data of a signed-in
 * member. Recovery takes three calls: the first hands out tokens for the member's addresses, the
 * second checks the code sent there, and the third checks it again before it stores the new
 * password. Changes of username, email and phone all end in changeAccount, which checks the second
 * factor and that no other member holds the handle. Passwords arrive as hashes, and only a digest
 * of the hash is kept.
 */
import * as dto from "~/dto";
import type { Caller, GuestOperations, Operations } from "../operation";
import { Refusal } from "../refusal";
import { checkCode, codeLength, hiddenAddress } from "../world/codes";
import { type Account, type Member, memberWithHandle } from "../world/member";
import { digestOfHash, isPasswordOf } from "../world/password";
import { checkSecondFactor } from "../world/second_factor";
import type { World } from "../world/world";
import { endLogin } from "./session";

const methods = dto.PasswordForgetMethod;

export const accountGuestOperations = {
  /** The first sign-in, with a password of one's own from now on. */
  userActivate({ world }, { handle, userInactivePasswordHash, newPasswordHash }) {
    const member = memberWithHandle(world, handle);
    // An unknown handle, a wrong password and an account that is already active all get the same
    // refusal, so the answer doesn't tell which of them it was.
    if (!isPasswordOf(member, userInactivePasswordHash) || !member?.base.isInactive) {
      throw new Refusal("账号或密码错误");
    }
    member.account.passwordDigest = digestOfHash(newPasswordHash);
    const userBaseVersion = world.newVersion();
    // The record is replaced together with a new version, by which a stale copy can be told from
    // this one.
    member.base = dto.change(member.base, { userBaseVersion, isInactive: false });
    return {};
  },

  userLoginPasswordForget({ world }, { handle }) {
    const { email, phone } = knownMember(world, handle).account;
    const mail = hiddenAddress(world, email);
    const number = hiddenAddress(world, phone);
    // Both address blocks are filled in either case; methodList is what tells the client which of
    // them the member can use. With a phone and no email it holds the phone method alone.
    return {
      methodList: [
        ...(phone ? [methods.USER_FORGET_LOGIN_PASSWORD_PHONE] : []),
        ...(email ? [methods.USER_FORGET_LOGIN_PASSWORD_EMAIL] : []),
      ],
      email: {
        emailSecure: mail.secure,
        emailCodeLength: codeLength,
        emailAuthToken: mail.token,
      },
      phone: {
        phoneSecure: number.secure,
        phoneCodeLength: codeLength,
        phoneAuthToken: number.token,
      },
    };
  },

  userLoginPasswordForgetVerify({ world }, { userLoginPasswordForgetVerify }) {
    memberWithCode(world, userLoginPasswordForgetVerify);
    return {};
  },

  userLoginPasswordForgetReset({ world }, { userLoginPasswordForgetVerify, newPasswordHash }) {
    // Nothing is remembered from the verify call, so the handle and the code are checked here once
    // more.
    const member = memberWithCode(world, userLoginPasswordForgetVerify);
    member.account.passwordDigest = digestOfHash(newPasswordHash);
    // Logins that were opened with the old password end with it.
    for (const login of member.logins) endLogin(world, login);
    return {};
  },
} satisfies GuestOperations;

export const accountOperations = {
  userSecretGet: ({ me }) => ({ userSecret: secretOf(me) }),

  userSecretPasswordUpdate({ world, me, login }, { oldPasswordHash, newPasswordHash }) {
    checkSecondFactor(world, login);
    if (!isPasswordOf(me, oldPasswordHash)) throw new Refusal("原密码错误");
    me.account.passwordDigest = digestOfHash(newPasswordHash);
    return {};
  },

  userSecretLoginUsernameUpdate: (caller, { newUsername }) =>
    changeAccount(caller, { username: newUsername }),

  userSecretLoginEmailUpdate(caller, { newEmail, emailCodeId, emailCode }) {
    // There is no new address to prove, so no code is asked for, but changeAccount still checks
    // the second factor.
    if (!newEmail) return changeAccount(caller, { email: "" }); // unbinds it
    const expected = { address: newEmail, usage: "bind_login" };
    // The code has to fit the new address, not the one bound so far.
    checkCode(caller.world, { id: emailCodeId, code: emailCode }, expected);
    return changeAccount(caller, { email: newEmail });
  },

  userSecretLoginPhoneUpdate(caller, { newPhone, phoneCodeId, phoneCode }) {
    if (!newPhone) return changeAccount(caller, { phone: "" });
    const expected = { address: newPhone, usage: "bind_login" };
    checkCode(caller.world, { id: phoneCodeId, code: phoneCode }, expected);
    return changeAccount(caller, { phone: newPhone });
  },
} satisfies Operations;

export function secretOf({ account }: Member) {
  return {
    userSecretVersion: account.version,
    userLoginUsername: account.username,
    userLoginEmail: account.email,
    userLoginPhone: account.phone,
    userTwoFactorAuth: account.twoFactor,
  };
}

function changeAccount(
  { world, me, login }: Caller,
  changes: Partial<Pick<Account, "username" | "email" | "phone">>,
) {
  checkSecondFactor(world, login);
  // A handle that nobody holds falls back to me and passes, as does one that me already holds. The
  // loop is through before anything is assigned, so a refusal leaves the account as it was.
  for (const handle of Object.values(changes)) {
    if ((memberWithHandle(world, handle) ?? me) !== me) throw new Refusal("已被其他账号使用");
  }
  Object.assign(me.account, changes, { version: world.newVersion() });
  return {};
}

function memberWithCode(world: World, verify: dto.UserLoginPasswordForgetVerify): Member {
  const { handle, method, email, phone } = verify;
  const member = knownMember(world, handle);
  const byEmail = method === methods.USER_FORGET_LOGIN_PASSWORD_EMAIL;
  // Whatever isn't the email method counts as phone. The address comes from the account and not
  // from the request, so the code has to be one for the member's own address.
  checkCode(
    world,
    byEmail
      ? { id: email.emailCodeId, code: email.emailCode }
      : { id: phone.phoneCodeId, code: phone.phoneCode },
    { address: byEmail ? member.account.email : member.account.phone, usage: "forget_password" },
  );
  return member;
}

function knownMember(world: World, handle: string): Member {
  const member = memberWithHandle(world, handle);
  if (!member) throw new Refusal("账号不存在");
  return member;
}
