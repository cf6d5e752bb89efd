/*
 * Lets members in, by password or by a code sent to their phone, renews their tokens and ends
 * their logins. Both ways in meet in signIn, which ties a login to a device, records it with the
 * member and gets a token from newToken. An entry in world.tokens points to its login, and
 * loginWithToken accepts it while the member's set of logins still holds that login. So endLogin,
 * by taking the login out of that set, voids its tokens at once, although they stay in the map.
 */
import { randomBytes } from "node:crypto";
import * as dto from "~/dto";
import type { Guest, GuestOperations, Operations } from "../operation";
import { Refusal } from "../refusal";
import { checkCode, codeLength, sendCode } from "../world/codes";
import type { Device, Login } from "../world/login";
import { type Member, memberWithHandle } from "../world/member";
import { isPasswordOf } from "../world/password";
import { hangUp } from "../world/room_leave";
import { checkProof, hasSecondFactor, waysToProve } from "../world/second_factor";
import type { World } from "../world/world";

export const sessionGuestOperations = {
  userLoginPasswordConfirm(guest, request) {
    const { world } = guest;
    const { handle, passwordHash, isAutoLogin, userTwoFactorAuthVerify } = request;
    const member = memberWithHandle(world, handle);
    // Says the same whether the name or the password is wrong.
    if (!isPasswordOf(member, passwordHash) || !member) throw new Refusal("账号或密码错误");
    // Comes after the password check, so that only someone who knows the password learns the state
    // of the account.
    if (member.base.isInactive) throw new Refusal("账号未激活", "accountInactive");
    if (hasSecondFactor(member)) {
      // Signing in with a second factor takes two requests. The first, without a proof, gets the
      // ways to prove and no token; the client then repeats it with the proof, and the password is
      // checked again.
      if (!dto.isSet(request, "userTwoFactorAuthVerify")) {
        const twoFactorAuthPrecheck = waysToProve(world, member, { isSigningIn: true });
        return { needTwoFactorAuth: true, twoFactorAuthPrecheck };
      }
      // The password has just been checked above, so giving it again would prove nothing more.
      if (userTwoFactorAuthVerify.method === dto.TwoFactorAuthMethod.TWO_FA_PASSWORD) {
        throw new Refusal("请使用其他验证方式");
      }
      checkProof(world, member, userTwoFactorAuthVerify);
    }
    return { userAuthInfo: signIn(guest, member, dto.UserLoginMode.PASSWORD, isAutoLogin) };
  },

  userLoginPhoneCodeGet({ world }, { phone }) {
    if (!memberWithHandle(world, phone)) throw new Refusal("该手机号未注册");
    return { phoneCodeId: sendCode(world, phone, "login"), phoneCodeLength: codeLength };
  },

  userLoginPhoneCodeConfirm(guest, { phone, phoneCodeId, phoneCode, isAutoLogin }) {
    // Binds the code to this number and to signing in: one sent to another phone or for another
    // purpose doesn't match.
    const expected = { address: phone, usage: "login" };
    checkCode(guest.world, { id: phoneCodeId, code: phoneCode }, expected);
    const member = memberWithHandle(guest.world, phone);
    if (!member) throw new Refusal("该手机号未注册");
    return { userAuthInfo: signIn(guest, member, dto.UserLoginMode.PHONE_CODE, isAutoLogin) };
  },

  userTokenRefresh({ world }, { userAuthInfo }) {
    // A phone may have slept while it expired.
    const login = loginWithToken(world, userAuthInfo.userAuthToken, { isExpiredFine: true });
    // The login stays the same and only the token is new, so the device needn't sign in again.
    return { userAuthInfo: newToken(world, signedIn(login)) };
  },
} satisfies GuestOperations;

export const sessionOperations = {
  /** Ends the caller's login, or that of another of his devices. */
  userLogout({ world, me, login }, { userAuthInfo: { userId, userLoginId } }) {
    if (userLoginId && userId !== me.id) throw new Refusal("无权操作");
    // Without a userLoginId it is the caller's own login. The search covers his logins alone, and
    // an id that isn't among them ends nothing, yet is answered like a success.
    const ended = [...me.logins].find(({ id }) => id === (userLoginId || login.id));
    // This device knows; another hears of it before its socket closes.
    if (ended === login) world.outside.disconnect(login);
    // Disconnects once more, so for the caller's own login disconnect runs twice and has to bear
    // that.
    if (ended) endLogin(world, ended);
    return {};
  },
} satisfies Operations;

/** Nothing when a token is unknown, has expired or belongs to a login that has ended. */
export function loginWithToken(
  world: World,
  text: string,
  { isExpiredFine = false } = {},
): Login | undefined {
  // An unknown token gets expiresAt 0, which is never later than now, and no login, so it fails
  // even where an expired one is fine.
  const { login, expiresAt = 0 } = world.tokens.get(text) ?? {};
  const isGood = isExpiredFine || expiresAt > world.now();
  return isGood && login?.member.logins.has(login) ? login : undefined;
}

/** Until the member chooses, a new device tells of everything. */
const allNotifications = {
  enableNewMessageNotification: true,
  enableNewMessageNotificationAll: true,
  enableNewMessageNotificationUrgent: true,
  enableNewMessageNotificationMentionMe: true,
  enableNewMessageNotificationMentionAll: true,
  enableNewMessageNotificationPrivateChat: true,
  enableNewMessageSoundNotification: true,
  enableNewMessageNotificationBar: true,
  notificationBarShowMsgDetail: true,
};

/** Fails for those who aren't signed in. */
export function signedIn(login: Login | undefined): Login {
  if (login) return login;
  throw new Refusal("登录已过期，请重新登录", "sessionUnknown");
}

export function signIn(
  { world, deviceInfo, clientInfo }: Guest,
  member: Member,
  userLoginMode: dto.UserLoginMode,
  isAutoLogin: boolean,
) {
  const deviceId = deviceInfo.deviceId || world.newId();
  // A known device keeps its record, and with it the notification settings chosen there; the
  // change further down names only other fields.
  const device: Device = member.devices.get(deviceId) ?? {
    id: deviceId,
    info: dto.make(dto.UserDeviceInfoSchema, { notificationSetting: allNotifications }),
  };
  const ip = { ipAddress: "127.0.0.1", ipName: "本机" };
  const login: Login = {
    id: world.newId(),
    member,
    device,
    info: dto.make(dto.UserLoginInfoSchema, {
      userLoginInfoVersion: world.newVersion(),
      userLoginIp: ip,
      userLastIp: ip,
      userLoginAt: world.nowMs(),
      userLoginMode,
      userDeviceId: deviceId,
      isAutoLogin,
    }),
    provenAt: 0,
  };
  // Needs login.id, so the login is made first. Login and device point to each other from here on.
  device.info = dto.change(device.info, {
    userDeviceInfoVersion: world.newVersion(),
    deviceInfo,
    clientInfo,
    userLastLoginId: login.id,
  });
  device.lastLogin = login;
  member.devices.set(deviceId, device);
  member.logins.add(login);
  world.notify([member], {
    case: "userLoginNotify",
    value: {
      userLoginId: login.id,
      userLoginInfo: login.info,
      userDeviceId: deviceId,
      userDeviceInfo: deviceInfo,
    },
  });
  return newToken(world, login);
}

/**
 * The order matters: the member's devices are told while this login is still among them. After
 * that its tokens no longer work, it leaves any call, and its socket closes last.
 */
export function endLogin(world: World, login: Login): void {
  const value = { userLoginId: login.id };
  world.notify([login.member], { case: "userLogoutNotify", value });
  login.member.logins.delete(login);
  login.info = dto.change(login.info, {
    userLoginInfoVersion: world.newVersion(),
    userLogoutAt: world.nowMs(),
  });
  hangUp(world, login);
  world.outside.disconnect(login);
}

/**
 * One day, 86,400,000 ms, counted from each sign-in or refresh.
 */
const tokenLifetimeMs = 24 * 60 * 60 * 1000;

function newToken(world: World, login: Login) {
  // 24 random bytes make 48 hex digits, too many to guess or to meet twice.
  const userAuthToken = randomBytes(24).toString("hex");
  const expiresAt = world.now() + tokenLifetimeMs;
  world.tokens.set(userAuthToken, { login, expiresAt });
  return dto.make(dto.UserAuthInfoSchema, {
    userId: login.member.id,
    userLoginId: login.id,
    userAuthToken,
    userAuthTokenExpiresAt: BigInt(expiresAt),
    isAutoLogin: login.info.isAutoLogin,
  });
}
