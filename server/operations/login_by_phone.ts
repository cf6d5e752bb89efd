/** Sign-ins on another device that a signed-in phone allows or refuses. */
import { randomUUID } from "node:crypto";
import * as dto from "~/dto";
import type { Guest, GuestOperations, Operations } from "../operation";
import { Refusal } from "../refusal";
import type { WaitingLogin } from "../world/login";
import type { Member } from "../world/member";
import type { World } from "../world/world";
import { loginWithToken, signedIn, signIn } from "./session";

/**
 * Three minutes, or 180,000 milliseconds, for both the QR code and the request to the phone, as
 * both start in wait.
 */
const lifetimeMs = 3 * 60 * 1000;

/**
 * The side of the device that wants in. It opens a waiting login, then asks for its status by
 * session until there is an answer. The phone's side below writes to the same record in the world,
 * which is the only link between the two.
 */
export const loginByPhoneGuestOperations = {
  userLoginQrCodeCreate(guest, { onlyTransferFile }) {
    const { session, waiting } = wait(guest);
    return {
      qrCodeUrl: `/app/login/${session}?action=qrCode`,
      qrCodeSession: session,
      qrCodeExpiresAt: BigInt(waiting.expiresAt),
      onlyTransferFile,
    };
  },

  userLoginQrCodeStatusGet({ world }, { qrCodeSession }) {
    const { INIT, SCANNED, EXPIRED, SUCCESS, CANCEL } = dto.QrCodeLoginStatus;
    const waiting = world.waitingLogins.get(qrCodeSession);
    // An unknown session and one past its time look alike to the client.
    if (!waiting || waiting.expiresAt < world.now()) return { status: EXPIRED };
    const { member, answer } = waiting;
    // The answer goes before the member, because after a scan the member stays set and would hide
    // the outcome. An answer without userAuthInfo is a refusal.
    if (answer) {
      const { userAuthInfo } = answer;
      return userAuthInfo ? { status: SUCCESS, success: { userAuthInfo } } : { status: CANCEL };
    }
    if (!member) return { status: INIT };
    const { userName, userAvatar } = member.base;
    return { status: SCANNED, scanned: { userId: member.id, userName, userAvatar } };
  },

  userLoginAuto(guest, { userAuthInfo }) {
    // A token that still holds a login is enough here, so no phone is asked.
    const login = signedIn(loginWithToken(guest.world, userAuthInfo.userAuthToken));
    return { userAuthInfo: signIn(guest, login.member, dto.UserLoginMode.PHONE_AUTO, true) };
  },

  /** Asks the phone of the member who was signed in here before. */
  userLoginAutoPhoneCreate(guest, { userAuthInfo }) {
    const { world, deviceInfo, clientInfo } = guest;
    // The token only tells whose phone to ask; the sign-in itself waits for the answer.
    const member = world.tokens.get(userAuthInfo.userAuthToken)?.login.member;
    if (!member) throw new Refusal("登录已过期，请重新登录", "sessionUnknown");
    // Naming the member from the start means that openLogin refuses everybody else.
    const { session, waiting } = wait(guest, member);
    const autoPhoneExpiresAt = BigInt(waiting.expiresAt);
    const value = { autoPhoneSession: session, autoPhoneExpiresAt, deviceInfo, clientInfo };
    world.notify([member], { case: "userLoginAutoPhoneConfirmNotify", value });
    return { autoPhoneSession: session, autoPhoneExpiresAt };
  },

  userLoginAutoPhoneStatusGet({ world }, { autoPhoneSession }) {
    const { INIT, EXPIRED, SUCCESS, CANCEL } = dto.AutoPhoneLoginStatus;
    const waiting = world.waitingLogins.get(autoPhoneSession);
    if (!waiting || waiting.expiresAt < world.now()) return { status: EXPIRED };
    if (!waiting.answer) return { status: INIT };
    const { userAuthInfo } = waiting.answer;
    return userAuthInfo ? { status: SUCCESS, success: { userAuthInfo } } : { status: CANCEL };
  },
} satisfies GuestOperations;

export const loginByPhoneOperations = {
  userLoginQrCodeScan({ world, me }, { qrCodeSession }) {
    // From here on the login belongs to the member who scanned it, and the waiting device sees his
    // name and avatar. Scanning again as the same member changes nothing.
    openLogin(world, qrCodeSession, me).member = me;
    return {};
  },

  userLoginQrCodeConfirm({ world, me }, { qrCodeSession, isAutoLogin, confirmLogin }) {
    const waiting = openLogin(world, qrCodeSession, me);
    answer(world, waiting, me, dto.UserLoginMode.QR_CODE, { isAutoLogin, confirmLogin });
    return {};
  },

  userLoginAutoPhoneConfirm({ world, me }, { autoPhoneSession, isAutoLogin, confirmLogin }) {
    const waiting = openLogin(world, autoPhoneSession, me);
    answer(world, waiting, me, dto.UserLoginMode.PHONE_AUTO, { isAutoLogin, confirmLogin });
    return {};
  },
} satisfies Operations;

function wait({ world, deviceInfo, clientInfo }: Guest, member?: Member) {
  const session = randomUUID();
  const expiresAt = world.now() + lifetimeMs;
  // Device and client are those of the waiting side, kept for the sign-in that the phone triggers
  // later.
  const waiting: WaitingLogin = { deviceInfo, clientInfo, expiresAt, member };
  world.waitingLogins.set(session, waiting);
  return { session, waiting };
}

/** One that still waits, and for nobody else. */
function openLogin(world: World, session: string, me: Member): WaitingLogin {
  const waiting = world.waitingLogins.get(session);
  // An answered login is closed, so it can be neither answered again nor claimed by another scan.
  // One created at 1,000 is open until just before 181,000.
  const isOpen = waiting && waiting.expiresAt > world.now() && !waiting.answer;
  if (!isOpen || (waiting.member ?? me) !== me) throw new Refusal("登录请求已过期");
  return waiting;
}

function answer(
  world: World,
  waiting: WaitingLogin,
  me: Member,
  mode: dto.UserLoginMode,
  { isAutoLogin, confirmLogin }: { isAutoLogin: boolean; confirmLogin: boolean },
): void {
  // The record spread together with the world forms the guest for signIn, so the session is made
  // for the waiting device and not for the phone. A refusal is stored as an answer too, which
  // closes the login.
  waiting.answer = {
    userAuthInfo: confirmLogin ? signIn({ ...waiting, world }, me, mode, isAutoLogin) : undefined,
  };
}
