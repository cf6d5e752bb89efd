import { useState } from "react";
import { flushSync } from "react-dom";
import { delayMs } from "~/base/delay";
import { logError } from "~/base/log";
import { nav } from "~/base/nav";
import { refusalOf } from "~/base/refusal";
import { showErrorToast } from "~/base/toast";
import { useTranslation } from "~/common/useTranslation";
import { type SessionServices, sessionServices } from "~/pages/splash/session_services";
import { showAntiFraudNotice } from "./anti_fraud_notice";
import { useLogin } from "./login_controller";

/** What signing in has in common, whatever one proves who one is with. */
export function useSigningIn() {
  const { t } = useTranslation("pages.login.widgets");
  const { login, backendUrl, agreed } = useLogin();
  const [loading, setLoading] = useState(false);

  /** Leads to the consent when that is missing, and says so. */
  const missingConsent = () => {
    if (agreed) return undefined;
    login.askForConsent();
    return t("privacy_agreement.required", "请阅读并同意《服务协议》和《隐私政策》");
  };

  /** Meets the server, and then lets `prove` sign in. True when the server has refused. */
  const signIn = async (prove: (services: SessionServices) => Promise<void>) => {
    (document.activeElement as HTMLElement | null)?.blur(); // takes the keyboard away
    setLoading(true);
    let refusal: string | undefined;
    try {
      const appInfo = await login.initLoginApi(backendUrl);
      if (appInfo && (await showAntiFraudNotice(appInfo))) await prove(await sessionServices());
    } catch (error) {
      refusal = refusalOf(error);
      if (!refusal) logError("nobody could be signed in", error);
      await delayMs(500);
      showErrorToast(refusal ?? t("login_failed", "登录失败"));
    }
    // Whoever is in waits on until the home is there. While busy no field takes the focus.
    if (nav.find("/login")) flushSync(() => setLoading(false));
    return refusal !== undefined;
  };
  return { loading, missingConsent, signIn };
}
