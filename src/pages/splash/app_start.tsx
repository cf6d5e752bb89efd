import { keptHomeRead } from "~/api/kept_home";
import { changeLoginInfo, loadSignIn } from "~/api/login_info";
import { nav } from "~/base/nav";
import { restoreAppearance } from "~/common/appearance";
import { restoreLanguage } from "~/common/language";
import { whenIdle, whenPainted } from "~/common/when_idle";
import { preloadPages } from "~/pages/preload_pages";
import { routes } from "~/pages/routes";
import { platform } from "~/platform";
import { showAppDialog } from "~/widgets/lm_dialog/app_dialog";
import {
  SplashLegalAggrementConfirmDialog,
  SplashLegalAggrementDialog,
} from "~/widgets/lm_dialog/legal_dialogs";
import { sessionServices } from "./session_services";

/**
 * Leads the user to their home when they have signed in before, or else to the login page; a new one
 * first to the privacy guide. `draw` draws the app, for the first time with all that is known by then.
 */
export async function appStart(draw: () => void): Promise<void> {
  const [{ userId, hasConsented }] = await Promise.all([
    loadSignIn(),
    restoreLanguage(),
    restoreAppearance(),
  ]);
  const home = hasConsented && userId ? await keptHomeRead(userId) : undefined;
  nav.replaceAll("/splash", { home });
  draw();
  if (!hasConsented && !(await askForConsent())) return platform.exit();
  if (hasConsented && userId) {
    if (home) await whenPainted(); // the rest takes long to load
    const [{ sessionResume }] = await Promise.all([sessionServices(), routes["/home"].load()]);
    sessionResume();
    nav.replaceAll("/home");
  } else {
    await routes["/login"].load();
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
