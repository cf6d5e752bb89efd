/** Back to a fresh start, without ending the app. */

import { storeReducersRegister } from "~/actions";
import { defaultApiClient, resetApiWorker } from "~/api";
import { keptHomeForget } from "~/api/kept_home";
import { changeLoginInfo, loadSignIn } from "~/api/login_info";
import { deviceStorage, setUserLocalStorageCipher } from "~/api/secure_storage";
import { delayMs } from "~/base/delay";
import { nav } from "~/base/nav";
import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { platform } from "~/platform";
import { VamuxContext } from "~/store/records";
import { currentState, renewStoreServices, setState } from "~/store/store";
import { keptCopiesRemove, transferReset } from "~/transfer";
import { withoutMember } from "./login_info";

const PATIENCE_MS = 5000;

let underway: Promise<void> | undefined;

/** Signs out on this device and asks to sign in. While one runs, others join it. */
export function logout(before?: () => Promise<unknown>): Promise<void> {
  underway ??= signOut(before).finally(() => {
    underway = undefined;
  });
  return underway;
}

/** Ends the login on the server too. One that doesn't answer holds nobody back. */
export function userLogout(): Promise<void> {
  const { userAuthInfo } = currentState().profile;
  return logout(() =>
    Promise.race([defaultApiClient.userLogout({ userAuthInfo }), delayMs(PATIENCE_MS)]),
  );
}

/** The login has ended on the server. Whoever didn't end it here is told. */
export function logoutFollow(): Promise<void> {
  if (!underway) {
    showErrorToast(translate("pages.layout.login.expired", "登录已过期，请重新登录"));
  }
  return logout();
}

async function signOut(before?: () => Promise<unknown>): Promise<void> {
  try {
    await before?.();
    // First of all, or it could bring a new token while the old one is being forgotten.
    resetApiWorker();
    await loginInfoClearForLogout();
    await resetLocalState();
    // Whoever has signed in since, in another window, may have files that wait. All else comes again.
    const { userId } = await loadSignIn();
    await Promise.all([keptHomeForget(), keptCopiesRemove({ withUnsent: !userId })]);
  } finally {
    nav.replaceAll("/login");
  }
}

async function loginInfoClearForLogout(): Promise<void> {
  const { userLoginId } = currentState().profile.userAuthInfo;
  const isKept = await changeLoginInfo((info) => {
    const keptLoginId = info.userAuthInfo?.userLoginId;
    // Someone has signed in since, in another window.
    if (userLoginId && keptLoginId && keptLoginId !== userLoginId) return info;
    return withoutMember(info);
  });
  // Better forget all than sign in by itself next time.
  if (!isKept) await deviceStorage.remove("lm.login_info");
}

/** Ends the session with all that it holds. The app starts with this too. */
export async function resetLocalState(): Promise<void> {
  resetApiWorker();
  const filesRemoved = transferReset();
  platform.photoLibrary.clear();
  setUserLocalStorageCipher(undefined);
  setState(new VamuxContext());
  renewStoreServices(storeReducersRegister); // last, so that they begin with the fresh state
  await filesRemoved;
}
