/**
 * Watches over the session for as long as the app runs: it tells the user why a session ended, and of
 * all that keeps the app from working well with this server.
 */
import type { ComponentType } from "react";
import { logout } from "~/actions/session/logout";
import { clientVersion } from "~/api";
import { changeLoginInfo, type LoginInfo, loadLoginInfo } from "~/api/login_info";
import { serverNowMs } from "~/base/clock";
import { translator } from "~/base/text";
import { formatTimestamp } from "~/base/time_format";
import { showErrorToast } from "~/base/toast";
import { legalVersion } from "~/base/website";
import { platform } from "~/platform";
import { isSessionRunning } from "~/store/entries/lookup";
import { getSettings } from "~/store/me/settings";
import type { VamuxContext } from "~/store/records";
import { AuthStatus } from "~/store/records/enums";
import { currentState } from "~/store/store";
import { storeEffect } from "~/store/store_effect";
import { showAppDialog, showInfoDialog } from "~/widgets/lm_dialog/app_dialog";
import {
  type LegalDialogProps,
  LegalPrivacyUpdateDialog,
  LegalTermsUpdateDialog,
} from "~/widgets/lm_dialog/legal_dialogs";
import { isCompatible } from "./compatible_version";

const t = translator("pages.layout");
const HOUR_MS = 3_600_000;
const DAY_MS = 24 * HOUR_MS;

export function sessionWatch(): void {
  storeEffect(sessionEnd, sessionEndTell);
  storeEffect(
    (state) => Number(state.chat.totalUnread.chatTotalUnreadCount),
    (count = 0) => {
      platform.badgeSet(count);
      return undefined;
    },
  );
  storeEffect(incompatibleVersions, (versions) =>
    versions ? warnEvery(DAY_MS, () => compatibilityWarning(versions)) : undefined,
  );
  storeEffect(isSessionRunning, (isRunning) => {
    if (!isRunning) return;
    void legalReconsent();
    return warnEvery(HOUR_MS, clockWarning);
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

function compatibilityWarning(compatible: string): Promise<unknown> {
  return showInfoDialog(
    t("compatible_warning.title", "不兼容提醒"),
    t(
      "compatible_warning.content",
      "当前服务端兼容的客户端版本为 {{compatible}}，您的客户端版本为 {{version}}，若想正常使用，请更新客户端至相应版本，否则部分功能可能无法正常运行。",
      { variables: { compatible, version: clientVersion } },
    ),
  );
}

async function clockWarning(): Promise<void> {
  const [serverTime, clientTime] = [serverNowMs(), Date.now()];
  if (Math.abs(serverTime - clientTime) <= DAY_MS) return;
  const twelveHour = !getSettings(currentState()).enableTime24hFormat;
  await showInfoDialog(
    t("time_warning.title", "温馨提醒"),
    t(
      "time_warning.content",
      "服务器时间：{{serverTime}}\n本设备时间：{{clientTime}}\n\n1、本设备时间或服务器时间可能未校准；\n2、请保持高度警惕，切勿轻信涉及证券、加密货币、基金、期货、博彩等不明来源及虚假活动请求，以免陷入诈骗陷阱。",
      {
        variables: {
          serverTime: formatTimestamp(serverTime, { twelveHour }).full,
          clientTime: formatTimestamp(clientTime, { twelveHour }).full,
        },
      },
    ),
  );
}

/** Someone who once agreed to older legal texts agrees to the new ones, or leaves. */
async function legalReconsent(): Promise<void> {
  const { legalTermsVersion = legalVersion, legalPrivacyVersion = legalVersion } =
    await loadLoginInfo();
  const hasTerms =
    legalTermsVersion >= legalVersion ||
    (await askAgain(LegalTermsUpdateDialog, { legalTermsVersion: legalVersion }));
  if (hasTerms && legalPrivacyVersion < legalVersion) {
    await askAgain(LegalPrivacyUpdateDialog, { legalPrivacyVersion: legalVersion });
  }
}

/** `undefined` when signing out has closed the question. */
async function askAgain(
  Dialog: ComponentType<LegalDialogProps>,
  agreed: Partial<LoginInfo>,
): Promise<boolean | undefined> {
  const answer = await showAppDialog<boolean>((close) => <Dialog onAnswer={close} />, {
    backDismissible: false,
  });
  if (answer) await changeLoginInfo((info) => info.with(agreed));
  else if (answer === false) platform.exit();
  return answer;
}

/** Warns now and again after each `intervalMs`, but never while the warning before is still open. */
function warnEvery(intervalMs: number, warn: () => Promise<unknown>): () => void {
  let isOpen = false;
  const run = async () => {
    if (isOpen) return;
    isOpen = true;
    await warn();
    isOpen = false;
  };
  void run();
  const timer = setInterval(run, intervalMs);
  return () => clearInterval(timer);
}
