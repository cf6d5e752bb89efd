import { sessionEndCodes, toApiError } from "~/api/api_error";
import { serverNowMs } from "~/base/clock";
import { logError } from "~/base/log";
import * as dto from "~/dto";
import { apiContext, updateApiContext } from "./context";
import { callGateway } from "./gateway";
import { postWorkerUpdate } from "./port";

const CHECK_INTERVAL_MS = 15_000;
const REFRESH_BEFORE_MS = 30_000;
const EXPIRES_SOON_MS = 10_000;

let refreshing: Promise<boolean> | undefined;
let checksRun = false;

/** Whether a call made now may reach the server with an expired token. */
export function userAuthExpiresSoon(): boolean {
  return expiresWithin(EXPIRES_SOON_MS);
}

/** Sees to a usable token, now and from time to time. False when there is none. */
export function ensureUserAuth(): Promise<boolean> {
  if (apiContext().refreshUserAuthInterval && !checksRun) {
    checksRun = true;
    setInterval(() => void refreshUserAuth(), CHECK_INTERVAL_MS);
  }
  return refreshUserAuth();
}

/** Asks for something small that only members get: does the server still take our token? */
export async function checkUserAuth(): Promise<void> {
  const { userAuthInfo } = apiContext();
  await callGateway("userEmojiInfoGet", {}).catch((error) => endIfRefused(userAuthInfo, error));
}

/** All who need a fresh token at the same time share one request for it. */
async function refreshUserAuth(): Promise<boolean> {
  if (!apiContext().userAuthInfo.userAuthToken) return false;
  if (!expiresWithin(REFRESH_BEFORE_MS)) return true;
  refreshing ??= requestUserAuth().finally(() => {
    refreshing = undefined;
  });
  return refreshing;
}

async function requestUserAuth(): Promise<boolean> {
  const { userAuthInfo: old } = apiContext();
  try {
    const answer = await callGateway("userTokenRefresh", { userAuthInfo: old });
    // Without a token in it, an answer would only cost us the one we have.
    if (!answer?.userAuthInfo.userAuthToken) return false;
    replaceUserAuth(old, answer.userAuthInfo);
    return true;
  } catch (error) {
    logError("token refresh failed", toApiError(error).code);
    endIfRefused(old, error);
    return false;
  }
}

function endIfRefused(old: dto.UserAuthInfo, error: unknown): void {
  if (!sessionEndCodes.includes(toApiError(error).code)) return;
  replaceUserAuth(old, dto.emptyOf(dto.UserAuthInfoSchema));
}

/** Unless someone signed in anew meanwhile. */
function replaceUserAuth(old: dto.UserAuthInfo, userAuthInfo: dto.UserAuthInfo): void {
  if (apiContext().userAuthInfo !== old) return;
  updateApiContext({ userAuthInfo });
  postWorkerUpdate({ type: "UserAuthUpdate", userAuthInfo: dto.encode(userAuthInfo) });
}

function expiresWithin(ms: number): boolean {
  return Number(apiContext().userAuthInfo.userAuthTokenExpiresAt) < serverNowMs() + ms;
}
