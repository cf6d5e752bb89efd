import { isServerRefusal, throwingApiClient } from "~/api";
import { serverNowMs } from "~/base/clock";
import { logError } from "~/base/log";
import { rtcAuthTake, updateUiMeetingPage } from "~/store/calls/open_room";
import { currentState } from "~/store/store";

const CHECK_INTERVAL_MS = 15_000;
const REFRESH_BEFORE_MS = 30_000;
const EXPIRES_SOON_MS = 10_000;

let renewing: Promise<{ isRefused: boolean }> | undefined;

/** Sees to a good token for the open room, until the returned function is called. */
export function roomTokenKeep(): () => void {
  const check = () => void (expiresWithin(REFRESH_BEFORE_MS) && roomTokenRenew());
  check();
  const timer = setInterval(check, CHECK_INTERVAL_MS);
  return () => clearInterval(timer);
}

/** For a socket that opens now. */
export async function roomTokenGet(): Promise<string> {
  if (expiresWithin(EXPIRES_SOON_MS)) await roomTokenRenew();
  return currentState().uiMeetingPage.rtcAuthInfo?.rtcAuthToken ?? "";
}

/** All who need a fresh token at the same time share one request. When it fails the old one stays. */
export function roomTokenRenew(): Promise<{ isRefused: boolean }> {
  renewing ??= request()
    .then(() => ({ isRefused: false }))
    .catch((error) => {
      logError("the token of the room wasn't renewed", error);
      return { isRefused: isServerRefusal(error) };
    })
    .finally(() => {
      renewing = undefined;
    });
  return renewing;
}

async function request(): Promise<void> {
  const { rtcAuthInfo: old } = currentState().uiMeetingPage;
  if (!old) return;
  const { rtcAuthInfo } = await throwingApiClient.rtcTokenRefresh({ rtcAuthInfo: old });
  updateUiMeetingPage((page) =>
    page.rtcRoomId === old.rtcRoomId && rtcAuthInfo.rtcAuthToken
      ? page.with({ rtcAuthInfo: rtcAuthTake(page, rtcAuthInfo) })
      : undefined,
  );
}

function expiresWithin(ms: number): boolean {
  const { rtcAuthInfo } = currentState().uiMeetingPage;
  return Number(rtcAuthInfo?.rtcAuthTokenExpiresAt ?? Infinity) < serverNowMs() + ms;
}
