import { changeLoginInfo, loadLoginInfo } from "../../api/login_info";
import { nav } from "../../base/nav";
import { restoreAppearance } from "../../common/appearance";
import { restoreLanguage } from "../../common/language";
import { whenIdle } from "../../common/when_idle";
import { platform } from "../../platform";
import { showAppDialog } from "../../widgets/lm_dialog/app_dialog";
import {
  SplashLegalAggrementConfirmDialog,
  SplashLegalAggrementDialog,
} from "../../widgets/lm_dialog/legal_dialogs";
import { preloadPages } from "../preload_pages";
import { routes } from "../routes";
import { sessionServices } from "./session_services";

/**
 * Leads the user to their home when they have signed in before, or else to the login page; a new one
 * first to the privacy guide.
 */
export async function appStart(): Promise<void> {
  const [{ splashLegalAgreement, userAuthInfo }] = await Promise.all([
    loadLoginInfo(),
    restoreLanguage(),
    restoreAppearance(),
  ]);
  if (!splashLegalAgreement && !(await askForConsent())) return platform.exit();
  const isSignedIn = splashLegalAgreement && Boolean(userAuthInfo?.userAuthToken);
  if (isSignedIn) {
    const [{ sessionResume }] = await Promise.all([sessionServices(), routes["/home"]?.load()]);
    sessionResume();
    nav.replaceAll("/home");
  } else {
    await routes["/login"]?.load();
    nav.replaceAll("/login");
    await whenIdle();
    await sessionServices();
  }
  void preloadPages();
}

/** Someone who agrees only at second thought is asked again at the next start. */
async function askForConsent(): Promise<boolean> {
  const must = { backDismissible: false };
  const agreed = await showAppDialog<boolean>(
    (close) => <SplashLegalAggrementDialog onAnswer={close} />,
    must,
  );
  if (agreed) {
    await changeLoginInfo((info) => info.with({ splashLegalAgreement: true }));
    return true;
  }
  const agreedAfterAll = await showAppDialog<boolean>(
    (close) => <SplashLegalAggrementConfirmDialog onAnswer={close} />,
    must,
  );
  return agreedAfterAll === true;
}
