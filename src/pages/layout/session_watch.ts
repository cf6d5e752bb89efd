/**
 * Watches over the session for as long as the app runs: it tells the user why a session ended, and of
 * all that keeps the app from working well with this server.
 */
import { logout } from "~/actions/session/logout";
import { clientVersion } from "~/api";
import { translator } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { platform } from "~/platform";
import { isSessionRunning } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { AuthStatus } from "~/store/records/enums";
import { storeEffect } from "~/store/store_effect";
import { isCompatible } from "./compatible_version";
import { legalReconsent } from "./legal_reconsent";
import { clockWarn, compatibilityWarn } from "./server_warnings";

const t = translator("pages.layout");

export function sessionWatch(): void {
  storeEffect(sessionEnd, sessionEndTell);
  storeEffect(
    (state) => Number(state.chat.totalUnread.chatTotalUnreadCount),
    (count = 0) => {
      platform.badgeSet(count);
    },
  );
  storeEffect(incompatibleVersions, (versions) =>
    versions ? compatibilityWarn(versions) : undefined,
  );
  storeEffect(isSessionRunning, (isRunning) => {
    if (!isRunning) return;
    void legalReconsent();
    return clockWarn();
  });
}

/** Why the session can't go on; `undefined` while it can. */
function sessionEnd(state: VamuxContext) {
  if (state.appInfo.init.disableClientPlatform) return "disabled";
  const { authStatus } = state.profile;
  if (authStatus === AuthStatus.success) return undefined;
  // Until a session runs, `error` only says that nobody is signed in.
  return authStatus === AuthStatus.expired || isSessionRunning(state) ? authStatus : undefined;
}

function sessionEndTell(end: ReturnType<typeof sessionEnd>): (() => void) | undefined {
  if (!end) return undefined;
  if (end === AuthStatus.error) return logoutAfter(0);
  if (end === AuthStatus.expired) {
    showErrorToast(t("login.expired", "登录已过期，请重新登录"));
    return logoutAfter(1000);
  }
  showErrorToast(t("common.error.disable_client_platform", "当前客户端已被管理员禁止使用"));
  return logoutAfter(3000);
}

function logoutAfter(delayMs: number): () => void {
  const timer = setTimeout(logout, delayMs);
  return () => clearTimeout(timer);
}

/** The versions that the server gets on with, when ours isn't one of them. */
function incompatibleVersions(state: VamuxContext): string | undefined {
  const versions = state.appInfo.init.serverCompatibleClientVersion;
  return isCompatible(clientVersion, versions) ? undefined : versions;
}
