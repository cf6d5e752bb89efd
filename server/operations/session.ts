import { createHash, randomBytes, timingSafeEqual } from "node:crypto";
import type * as dto from "../../src/dto";
import type { Guest, GuestOperations } from "../operation";
import { Refusal } from "../refusal";
import type { Login } from "../world/login";
import type { Member } from "../world/member";
import type { World } from "../world/world";

const tokenLifetimeMs = 24 * 60 * 60 * 1000;

export const sessionGuestOperations = {
  userLoginPasswordConfirm(guest, { handle, passwordHash, isAutoLogin }) {
    const member = memberWithPassword(guest.world, handle, passwordHash);
    return { userAuthInfo: signIn(guest, member, isAutoLogin) };
  },

  userTokenRefresh({ world }, { userAuthInfo }) {
    const { login } = validToken(world, userAuthInfo.userAuthToken);
    return { userAuthInfo: newToken(world, login) };
  },
} satisfies GuestOperations;

export function validToken(world: World, text: string) {
  const token = world.tokens.get(text);
  if (token && token.expiresAt > world.now()) return token;
  throw new Refusal("登录已过期，请重新登录", "sessionUnknown");
}

export function digestOfPasswordHash(passwordHash: string): Buffer {
  return createHash("sha256").update(passwordHash).digest();
}

export function signIn(guest: Guest, member: Member, isAutoLogin: boolean) {
  const { world, deviceInfo, clientInfo } = guest;
  return newToken(world, { id: world.newId(), member, deviceInfo, clientInfo, isAutoLogin });
}

function newToken(world: World, login: Login) {
  const text = randomBytes(24).toString("hex");
  const expiresAt = world.now() + tokenLifetimeMs;
  world.tokens.set(text, { text, login, expiresAt });
  return {
    userId: login.member.id,
    userLoginId: login.id,
    userAuthToken: text,
    userAuthTokenExpiresAt: BigInt(expiresAt),
    isAutoLogin: login.isAutoLogin,
  } satisfies Partial<dto.UserAuthInfo>;
}

/** Says the same, and takes the same time, whether the name or the password is wrong. */
function memberWithPassword(world: World, handle: string, passwordHash: string): Member {
  const member = [...world.members.values()].find(({ account }) =>
    [account.phone, account.username, account.email].includes(handle),
  );
  const given = digestOfPasswordHash(passwordHash);
  const expected = member?.account.passwordDigest ?? Buffer.alloc(given.length);
  if (!timingSafeEqual(given, expected) || !member) throw new Refusal("账号或密码错误");
  return member;
}
